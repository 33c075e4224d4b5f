/*
 * Lets a practice offer teleconsultations, turn visits into them, list them and answer requests. A
 * new offer and a conversion share one path: the form is checked and priced first, then the
 * appointment is added or changed, and at the end the patient is told. Confirming and cancelling
 * both leave the change itself to `step`.
 */
import { addAppointment, newVideo } from '../world/appointments.ts';
import type { Appointment, Doctor, Video } from '../world/entities.ts';
import { byPublicId, teleconsultation, tellPatient } from '../world/happenings.ts';
import { patientFor } from '../world/practice-patients.ts';
import { teleconsultRecord } from '../world/views/teleconsult.ts';
import type { Call, Endpoint } from './call.ts';
import { alreadyThere, ownAppointment, setDetails, setPatient, startOf, step } from './practice.ts';

const refused = (response: string) => [{ response }];
const success = ({ video }: Appointment) => [{ response: 'success', telekey: video?.key ?? '' }];

/** What the patient will pay, in one currency. Undefined when nobody named a price. */
function terms({ form }: Call, doctor: Doctor): Partial<Video> | undefined {
  const language = form.text('telelang') === 'ar' ? 'ar' : 'fr';
  if (form.text('type_paiement') === 'F') return { language, free: true };
  const euro = form.text('telecurrency') === '978';
  // A price in the form wins over the doctor's fee in the same currency. A typed 0 does not fall
  // back to the fee: the next line turns it down, since free is asked for by `F` alone.
  const price = form.number(euro ? 'teleprice_euro' : 'teleprice') ?? (euro ? doctor.feeEur : doctor.feeTnd);
  if (!price || price < 0) return undefined;
  return euro ? { language, currency: 'EUR', feeEur: price, feeTnd: null } : { language, currency: 'TND', feeTnd: price, feeEur: null };
}

const offer =
  (convert: boolean): Endpoint =>
  (call) => {
    const { world, form } = call;
    const doctor = call.doctor('id');
    const visit = convert ? ownAppointment(call, byPublicId(world, form.text('i_appointment'))) : undefined;
    // A visit converted before keeps its key, time and terms, whatever the new form says.
    if (visit?.video) return success(visit);
    const video = terms(call, doctor);
    const name = form.text('telename');
    // Both refusals come before a patient is looked up or an appointment touched.
    if (!doctor.telemed || !name || (visit && visit.status !== 'confirmed')) return refused('not_available');
    if (!video) return refused('no_price');
    const start = startOf(call, doctor, 'teledate', 'teletime');
    const typed = { name, phone: form.maybe('telephone'), email: form.maybe('teleemail'), country: form.country('telecountry') };

    const patient = visit ? world.patients.at(visit.patient) : patientFor(world, doctor, { ...typed, birthDate: null });
    // The same form sent twice gets the key of the first, with no second message; differing terms
    // in the repeat are ignored.
    const known = visit ? undefined : alreadyThere(call, doctor, patient, start, 'video');
    if (known) return success(known);
    const appointment = visit ?? addAppointment(world, doctor, patient, { start, bookedBy: 'practice', status: 'confirmed', video });
    // The visit is changed in place, so it keeps its id and its patient.
    if (visit) Object.assign(visit, { kind: 'video', start, video: newVideo(doctor, video) });
    setPatient(call, appointment, patient, typed);
    setDetails(call, appointment, { motive: 'telemotif', lengths: 'teleduration' });
    tellPatient(world, appointment, 'est confirmé pour le');
    return success(appointment);
  };

const answer =
  (wish: 'confirm' | 'cancel'): Endpoint =>
  (call) =>
    step(call, ownAppointment(call, teleconsultation(call.world, call.form.text('id_teleconsult'))), wish)
      ? { response: 'success' }
      : { error: 'It has changed meanwhile' };

/** What a practice does at `Teleconsult/`. Its forms name no session: the header does. */
export const teleconsultOfPractice: Record<string, Endpoint> = {
  newconsult: offer(false),
  convertconsult: offer(true),
  /** Cancelled teleconsultations are left out: the app takes all but "confirm" for a request. */
  listconsult: (call) => {
    const { world } = call;
    const doctor = call.doctor('id');
    // Deleted ones stay out too, past ones stay in, and the earliest start comes first.
    return world.appointments
      .where((one) => one.doctor === doctor.id && one.video && !['cancelled', 'deleted'].includes(one.status))
      .sort((one, other) => one.start.getTime() - other.start.getTime())
      .map((one) => teleconsultRecord(world, one));
  },
  confirm: answer('confirm'),
  cancel: answer('cancel'),
};
