/*
 * Lists, shows and cancels a patient's appointments, and moves one made without an account to the
 * patient who claims it. The presence of the `jwt` field picks the path: with it the work is
 * limited to the patient's own appointments, without it the number alone selects one.
 */
import { handOver, isPatientOf } from '../world/appointments.ts';
import { dayStart } from '../world/clock.ts';
import type { Appointment } from '../world/entities.ts';
import { byPublicId, publicId, refund } from '../world/happenings.ts';
import { hasAccount } from '../world/patients.ts';
import { patientRdvRecord, statusWords } from '../world/views/appointment.ts';
import { byAction, type Call } from './call.ts';

const own = (call: Call): Appointment[] => {
  const patient = call.patient('id');
  return call.world.appointments
    .where((one) => isPatientOf(one, patient.id))
    .sort((one, other) => one.start.getTime() - other.start.getTime());
};
const list = (call: Call, appointments: Appointment[]) => ({ appointment: appointments.map((one) => patientRdvRecord(call.world, one)) });

/** A patient's appointments. A text message's link knows one by its number and needs no log-in. */
export const patientRdv = byAction({
  // The border is the start of today, not the present moment: at 15 h a visit from 9 h today is
  // still among the coming ones. Past visits are reversed to run newest first.
  newget: (call) => {
    const today = dayStart(new Date());
    const all = own(call);
    return list(call, call.form.has('end') ? all.filter((one) => one.start < today).reverse() : all.filter((one) => one.start >= today));
  },
  get: (call) => {
    const { form, world } = call;
    const id = form.text('appointement_id');
    // With `jwt` the answer is a wrapped list, even for one number; without it, the bare record,
    // or an empty array when none is found.
    if (form.has('jwt')) return list(call, id ? own(call).filter((one) => publicId(one) === id) : own(call));
    // A text message's link holds the number alone.
    const one = world.appointments.get(id);
    return one ? patientRdvRecord(world, one) : [];
  },
  cancel: (call) => {
    const { form, world } = call;
    const found = byPublicId(world, form.text('appid'));
    const appointment = found && form.has('jwt') ? call.owned(found, (one) => isPatientOf(one, call.patient('id').id)) : found;
    // A status id above 1 stops here, before the status changes and the refund runs.
    if (!appointment || statusWords(world, appointment).id > 1) return { error: 'It has changed meanwhile' };
    appointment.status = 'cancelled';
    refund(world, appointment);
    return { response: 'success' };
  },
  /** Ties an appointment made without an account to the patient who opened its link. */
  linkApp: (call) => {
    const { world } = call;
    const patient = call.patient('id');
    const appointment = byPublicId(world, call.form.text('idrdv'));
    // An appointment whose patient has an account already belongs to somebody and cannot be
    // claimed.
    if (!appointment || hasAccount(world, world.patients.at(appointment.patient))) return { error: 'No such appointment' };
    handOver(world, appointment, patient.id);
    return { response: 'success' };
  },
});
