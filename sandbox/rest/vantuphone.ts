/*
 * Keeps the log of in-app calls between patients and doctors in `world.phoneCalls`. A client opens
 * a record with `insert`, keeps the id it returns and sends that back to `end` with the duration;
 * `get` then reads the log for one doctor.
 */
import { clockTime, isoDay } from '../world/dates.ts';
import { fullName } from '../world/names.ts';
import { byAction } from './call.ts';

const missed = { held: '0', missed: '1', callback: '-1' };

/** Calls of patients over the in-app phone line. */
export const vantuPhone = byAction({
  /** `id_caller` names the called doctor here. */
  get: (call) => {
    const { world } = call;
    const doctor = call.doctor('id_caller');
    return world.phoneCalls
      .where((one) => one.doctor === doctor.id)
      .reverse()
      .map((one) => {
        const patient = world.patients.at(one.patient);
        // In the reply `id_caller` is the patient, while the request's field of that name picked
        // the doctor.
        return {
          id_caller: String(patient.id),
          name_caller: fullName(patient),
          phone_patient: patient.phone,
          date_start: isoDay(one.started),
          time_start: `${clockTime(one.started)}:00`,
          missed: missed[one.outcome],
          duration: String(one.minutes ?? 0),
        };
      });
  },
  /** A new call counts as missed until one side reports how long it lasted. */
  insert: (call) => {
    const { world, form } = call;
    const patient = call.patient('id_caller');
    const doctor = call.owned(world.doctors.get(form.text('id_receiver')), (one) => one.active);
    // Any text but "-1" is stored as missed, even "0", so a call becomes held only through `end`.
    const outcome = form.text('missed') === '-1' ? 'callback' : 'missed';
    return { id: String(world.phoneCalls.add({ patient: patient.id, doctor: doctor.id, started: new Date(), outcome, minutes: null }).id) };
  },
  end: (call) => {
    const { world, form } = call;
    const { login } = call.session();
    const held = call.owned(
      world.phoneCalls.get(form.text('id_call')),
      (one) => one.patient === world.patientOf(login)?.id || one.doctor === world.doctorOf(login)?.id,
    );
    held.outcome = 'held';
    // Both sides may report, in any order, and the longer figure stays: 3 and then 2 leaves 3. A
    // report without a duration counts as 0 and lowers nothing.
    held.minutes = Math.max(held.minutes ?? 0, form.number('duration') ?? 0);
    return { response: 'success' };
  },
});
