import type { Tables } from '../world/tables.ts';
import { fillAppointments, fillPatients } from './appointments.ts';
import { fillDoctors } from './doctors.ts';
import { fillPlaces } from './places.ts';
import { fillSpecialities } from './specialities.ts';

/** Makes the demo data: the same people at every start, with dates around today. */
export function fillWorld(world: Tables): void {
  fillPlaces(world);
  fillSpecialities(world);
  const cast = fillDoctors(world);
  const patients = fillPatients(world);
  fillAppointments(world, cast, patients);
}
