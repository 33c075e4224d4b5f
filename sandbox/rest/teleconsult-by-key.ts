import { isPatientOf } from '../world/appointments.ts';
import { codeText, isRight, makeCode } from '../world/codes.ts';
import { readDate } from '../world/dates.ts';
import type { Appointment, Patient } from '../world/entities.ts';
import { hasAccount } from '../world/patients.ts';
import { sameName } from '../world/search.ts';
import { teleconsultOffer, teleconsultRecord } from '../world/views/teleconsult.ts';
import { book } from './booking.ts';
import { byAction, type Call } from './call.ts';
import { teleconsultOfPractice } from './teleconsult-of-practice.ts';

const none = [{ response: 'No Record Find!' }];

function byKey({ world, form }: Call): Appointment | undefined {
  const appointment = world.appointmentByKey(form.text('telekey'));
  return appointment?.status === 'cancelled' ? undefined : appointment;
}

/** A patient who has proved that a teleconsultation is his gets it when no account owns it yet, and joins it as a guest when one does. */
function accept({ world }: Call, appointment: Appointment, patient: Patient): void {
  if (isPatientOf(appointment, patient.id)) return;
  if (hasAccount(world, world.patients.at(appointment.patient))) appointment.video?.guests.push(patient.id);
  else appointment.patient = patient.id;
}

const owner = (appointment: Appointment, patient: Patient): string => `${appointment.id}-${patient.id}`;

/** Lets in the account that owns the teleconsultation; another account with the right name proves by a text message that it is the patient. */
function verify(call: Call) {
  const { world, form } = call;
  const patient = call.patient('id_patient');
  const appointment = byKey(call);
  if (!appointment) return none;
  const { phone, name } = appointment.given;
  if (!isPatientOf(appointment, patient.id)) {
    if (!form.text('name') || !sameName(form.text('name'), name)) return none;
    if (phone) {
      const code = makeCode(world, 'telemed', owner(appointment, patient));
      world.sendText(phone, codeText(code, ''));
      return [{ response: 'sent', phone, code: code.ticket }];
    }
  }
  accept(call, appointment, patient);
  return [{ ...teleconsultRecord(world, appointment), response: 'confirm', code: '' }];
}

/** `Teleconsult/`: what a patient does with the key of a teleconsultation, and what the practice offers and answers. */
export const teleconsultByKey = byAction({
  ...teleconsultOfPractice,
  new: (call) => {
    const { form } = call;
    return book(call, {
      doctor: form.text('id'),
      start: readDate(`${form.text('teledate')} ${form.text('teletime') || '00:00'}`),
      name: form.text('telename'),
      phone: form.maybe('telephone'),
      email: form.maybe('teleemail'),
      country: form.country('telecountry'),
      code: form.text('code'),
      patient: form.maybe('id_patient') ? call.patient('id_patient') : undefined,
      video: {},
    });
  },
  detail: (call) => {
    const appointment = byKey(call);
    if (!appointment) return none;
    // The link may have been passed on.
    return [(call.concerns(appointment) ? teleconsultRecord : teleconsultOffer)(call.world, appointment)];
  },
  getlang: (call) => [{ lang: byKey(call)?.video?.language ?? null }],
  verif: verify,
  /** Sends the code's digits again, now with the mark by which a phone reads them itself. */
  code: ({ world, form }) => {
    const code = world.codes.find((one) => one.purpose === 'telemed' && one.ticket === form.text('code'));
    const appointment = code && world.appointments.get(code.owner.split('-')[0]);
    if (!code || !appointment?.given.phone) return [{ error: 'unknown' }];
    world.sendText(appointment.given.phone, codeText(code, form.text('sms_code').replaceAll('%2B', '+')));
    return [{ response: 'sent' }];
  },
  check: (call) => {
    const { world, form } = call;
    const patient = call.patient('id_patient');
    const appointment = byKey(call);
    const code = appointment && world.codes.find((one) => one.purpose === 'telemed' && one.owner === owner(appointment, patient));
    if (!appointment || !isRight(code, form.text('telecode'))) return [{ response: 'invalid_code' }];
    world.codes.remove(code);
    accept(call, appointment, patient);
    return [teleconsultRecord(world, appointment)];
  },
});
