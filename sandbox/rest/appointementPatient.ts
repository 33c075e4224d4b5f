/*
 * Tells the signed-in practice the start of a patient's earliest future appointment with its
 * doctor, requested or confirmed.
 */
import { dayTime } from '../world/dates.ts';
import type { Endpoint } from './call.ts';

/** When a patient, known by his login, comes next. */
export const appointementPatient: Endpoint = (call) => {
  const { world, form } = call;
  const doctor = call.doctor('i_doctor');
  const patient = world.patientOf(form.id('i_patient'));
  const [next] = world.appointments
    .where(
      (one) =>
        one.doctor === doctor.id
        && one.patient === patient?.id
        && ['requested', 'confirmed'].includes(one.status)
        && one.start > new Date(),
    )
    .sort((one, other) => one.start.getTime() - other.start.getTime());
  // With no such appointment the list still has one entry, whose `date_time` is null.
  return [{ date_time: next ? dayTime(next.start) : null }];
};
