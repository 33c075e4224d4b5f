/*
 * Serves the practice's agenda, with the form's `action` choosing the handler. Reading and
 * creating take the doctor from the session, and an `id` in the form must agree with it. Handlers
 * that alter one existing appointment are built by `changing`, which finds it, runs the given
 * change and, unless that is refused, stores the form's details.
 */
import { addAppointment } from '../world/appointments.ts';
import type { Appointment } from '../world/entities.ts';
import { recordsOf } from '../world/fields.ts';
import { byPublicId, tellPatient } from '../world/happenings.ts';
import { patientAfterEdit, patientFor, patientsOf } from '../world/practice-patients.ts';
import { rdvRecord } from '../world/views/practice.ts';
import { byAction, type Call, type Endpoint, Refusal } from './call.ts';
import { alreadyThere, birthDate, ownAppointment, setDetails, setPatient, startOf, step } from './practice.ts';

/** The appointments from `start` on, up to but not including `end`; or a single one by its id. */
const get: Endpoint = (call) => {
  const { world, form } = call;
  const doctor = call.doctor('id');
  const [start, end] = [form.date('start'), form.date('end')];
  // An id in the form overrides both dates. If the lookup finds nothing, `only` is undefined and
  // equals no appointment, so the list stays empty; that is why the filter asks `form.has` again
  // and doesn't test `only`.
  const only = form.has('appointement_id') ? byPublicId(world, form.text('appointement_id')) : undefined;
  const chosen = world.appointments.where(
    (one) =>
      one.doctor === doctor.id
      && (form.has('appointement_id') ? one === only : (!start || one.start >= start) && (!end || one.start < end)),
  );
  return { appointment: chosen.sort((one, other) => one.start.getTime() - other.start.getTime()).map((one) => rdvRecord(world, one)) };
};

/**
 * What `birthDate(call)` returns is spread last, so it replaces the null set before it.
 */
function typedPerson(call: Call): Appointment['given'] {
  const { form } = call;
  const name = form.text('appname');
  if (!name) throw new Refusal(422, 'No name');
  return { name, phone: form.maybe('apphone'), country: form.country('appcountry'), email: null, birthDate: null, ...birthDate(call) };
}

/**
 * The code is kept in the file that this doctor has on the patient, not in the appointment, so it
 * holds for the patient's other visits too. Without such a file nothing is stored.
 */
function setCode({ world, form }: Call, { doctor, patient }: Appointment): void {
  const file = world.patientFiles.find((one) => one.doctor === doctor && one.patient === patient);
  // The editor sends an empty `appcode` for every patient found by a search.
  if (file && form.maybe('appcode')) file.code = form.maybe('appcode');
}

const set: Endpoint = (call) => {
  const { world, form } = call;
  const doctor = call.doctor('id');
  const start = startOf(call, doctor, 'date', 'time');
  const typed = typedPerson(call);
  const own = patientsOf(world, doctor);
  // A patient chosen by id must be one of the doctor's own: an unknown id ends in 404, another
  // practice's patient in 403. Without an id the typed person decides.
  const patient = form.id('patient')
    ? call.owned(world.patients.get(form.text('patient')), (one) => own.includes(one))
    : patientFor(world, doctor, typed);
  // A form that arrives twice adds no second visit and sends no second message, yet gets the same
  // reply.
  if (!alreadyThere(call, doctor, patient, start, 'visit')) {
    const appointment = addAppointment(world, doctor, patient, { start, bookedBy: 'practice', status: 'confirmed' });
    const { name, phone, country } = typed;
    setPatient(call, appointment, patient, { name, phone, country, ...birthDate(call) });
    setCode(call, appointment);
    setDetails(call, appointment);
    tellPatient(world, appointment, 'est confirmé pour le');
  }
  return { response: 'Appointment successfully created' };
};

/** One appointment of the practice changes; false, or one that is deleted, is a refusal. */
const changing =
  (response: string, change: (call: Call, appointment: Appointment) => boolean | void): Endpoint =>
  (call) => {
    const appointment = ownAppointment(call, byPublicId(call.world, call.form.text('appid')));
    const isGone = appointment.status === 'deleted' && call.action !== 'delete';
    // Only an explicit false refuses. `edit` and `change` return nothing, which counts as done.
    // `setDetails` comes afterwards, so a refused change leaves the details as they were.
    if (isGone || change(call, appointment) === false) return { error: 'It has changed meanwhile' };
    setDetails(call, appointment);
    return { response };
  };

const edit = changing('success', (call, appointment) => {
  const { world } = call;
  const typed = typedPerson(call);
  const patient = patientAfterEdit(world, world.doctors.at(appointment.doctor), appointment, typed);
  setPatient(call, appointment, patient, { name: typed.name, phone: typed.phone, ...birthDate(call) });
  setCode(call, appointment);
});

/** Another date also revives a request, an expired or a cancelled one. */
const change = changing('Appointment Reported successfully', (call, appointment) => {
  const start = startOf(call, call.doctor(), 'date', 'time');
  // This must be worked out before `Object.assign` overwrites both values, or the patient would
  // never be told. A confirmed visit moved from 10:00 to 10:00 is no news; a cancelled one set to
  // its old 10:00 is.
  const isNews = appointment.status !== 'confirmed' || appointment.start.getTime() !== start.getTime();
  Object.assign(appointment, { start, status: 'confirmed' });
  if (isNews && call.form.text('notifyPatient') !== '0') tellPatient(call.world, appointment, 'est reporté au');
});

/** The practice's agenda. */
export const appointments = byAction({
  get,
  set,
  edit,
  change,
  confirm: changing('success', (call, one) => step(call, one, 'confirm')),
  cancel: changing('Appointment cancelled successfully', (call, one) => step(call, one, 'cancel')),
  complete: changing('success', (call, one) => step(call, one, 'complete')),
  noshow: changing('success', (call, one) => step(call, one, 'noshow')),
  delete: changing('success', (call, one) => step(call, one, 'delete')),
  /** Which copies the doctor's own calendar holds. */
  import: (call) => {
    const doctor = call.doctor('id');
    for (const { id_appointment, id_google } of recordsOf(call.form.json('google'))) {
      // An unknown appointment ends the call with 404, another doctor's with 403.
      const appointment = call.owned(byPublicId(call.world, id_appointment), (one) => one.doctor === doctor.id);
      if (typeof id_google === 'string') appointment.calendarId = id_google;
    }
    return { response: 'success' };
  },
});
