import { givenBy } from '../world/appointments.ts';
import { patientsOf } from '../world/practice-patients.ts';
import { matches } from '../world/search.ts';
import { practicePatientRecord } from '../world/views/practice.ts';
import type { Endpoint } from './call.ts';

/** The practice's patients by name, all of them or those whose name or number fits. */
export const patients: Endpoint = (call) => {
  const { world, form } = call;
  const doctor = call.doctor('id');
  return patientsOf(world, doctor)
    .filter((one) => matches(form.text('keyword'), givenBy(one).name, one.phone))
    .map((one) => practicePatientRecord(world, doctor.id, one))
    .sort((one, other) => one.name.localeCompare(other.name, 'fr'));
};
