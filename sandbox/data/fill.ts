import type { Tables } from '../world/tables.ts';
import { fillAppointments, fillPatients } from './appointments.ts';
import { fillArticles } from './articles.ts';
import { fillAbsences, fillContacts } from './contacts.ts';
import { fillDoctors } from './doctors.ts';
import { fillMedicines, fillPharmacies } from './medicines.ts';
import { fillPlaces } from './places.ts';
import { fillPractice } from './practice.ts';
import { fillQuestions } from './questions.ts';
import { fillSpecialities } from './specialities.ts';

/** Makes the demo data: the same people at every start, with dates around today. */
export function fillWorld(world: Tables): void {
  fillPlaces(world);
  fillSpecialities(world);
  const cast = fillDoctors(world);
  const patients = fillPatients(world);
  fillAbsences(world, cast);
  fillAppointments(world, cast, patients);
  fillPractice(world, cast, patients);
  fillArticles(world, cast);
  fillQuestions(world, cast, patients);
  fillContacts(world, cast, patients);
  fillMedicines(world);
  fillPharmacies(world);
}
