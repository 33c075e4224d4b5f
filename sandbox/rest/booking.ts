import { addAppointment } from '../world/appointments.ts';
import { codeText, isRight, makeCode } from '../world/codes.ts';
import type { Appointment, Patient, Video } from '../world/entities.ts';
import { tellOfBooking } from '../world/happenings.ts';
import { canBook } from '../world/hours.ts';
import { phoneDigits } from '../world/logins.ts';
import { fullName } from '../world/names.ts';
import { knownOrNew } from '../world/patients.ts';
import { sameName } from '../world/search.ts';
import { statusWords } from '../world/views/appointment.ts';
import { type Call, Refusal } from './call.ts';

/** What a patient or visitor asks for, whichever endpoint and field names carry it. */
export interface Wish {
  doctor: string;
  start: Date | undefined;
  name: string;
  phone: string | null;
  email: string | null;
  country: string;
  code: string;
  patient: Patient | undefined;
  video?: Partial<Video>;
}

const ownerOf = (phone: string | null, email: string | null): string => (phone ? phoneDigits(phone) : (email ?? '').toLowerCase().trim());

/** Sends the code that confirms a phone number or an address. The reply never holds it. */
export function sendBookingCode({ world, form }: Call) {
  const [phone, email] = [form.maybe('phone'), form.maybe('email')];
  if (!phone && !email) return { error: 'no_address' };
  const code = makeCode(world, 'booking', ownerOf(phone, email));
  const text = codeText(code, form.text('sms_code').replaceAll('%2B', '+'));
  if (phone) world.sendText(phone, text);
  else if (email) world.sendEmail(email, 'Votre code de confirmation', text);
  return { response: 'success' };
}

/** Books once, however often the same confirmed wish arrives. */
export function book({ world }: Call, wish: Wish) {
  const owner = ownerOf(wish.phone, wish.email);
  const code = world.codes.find((one) => one.purpose === 'booking' && one.owner === owner);
  if (!isRight(code, wish.code)) return { response: 'invalid_code' };

  const doctor = world.doctors.get(wish.doctor);
  const { start } = wish;
  if (!doctor?.active || !doctor.usesAgenda || !doctor.sharesSlots || !start || (wish.video && !doctor.telemed))
    return { response: 'not_available' };

  const sameOwner = (one: Appointment): boolean =>
    one.doctor === doctor.id && (wish.patient ? one.patient === wish.patient.id : ownerOf(one.given.phone, one.given.email) === owner);
  const earlier = world.appointments.where(sameOwner);
  // The reply to the first try may have been lost on its way; a new code may have been asked for since.
  const made = earlier.find(
    (one) => one.start.getTime() === start.getTime() && one.given.name === wish.name && ['requested', 'confirmed'].includes(one.status),
  );
  if (made) return { id: String(made.id) };
  if (code.confirmed) return { response: 'invalid_code' };
  if (earlier.some((one) => statusWords(world, one).id === 0)) throw new Refusal(400, 'An earlier request is still unanswered');
  if (!canBook(world, doctor, start, !!wish.video)) return { response: 'slot_taken' };

  code.confirmed = true;
  const patient = wish.patient ?? knownOrNew(world, wish.name, wish.phone, wish.email, wish.country);
  const appointment = addAppointment(world, doctor, patient, {
    start,
    bookedBy: 'patient',
    status: doctor.autoConfirm ? 'confirmed' : 'requested',
    video: wish.video,
    given: {
      name: wish.name,
      phone: wish.phone,
      country: wish.country,
      email: wish.email,
      // The patient may book for a relative.
      birthDate: sameName(fullName(patient), wish.name) ? patient.birthDate : null,
    },
  });
  tellOfBooking(world, appointment);
  return { id: String(appointment.id) };
}
