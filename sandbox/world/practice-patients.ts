import { givenBy } from './appointments.ts';
import type { Appointment, Doctor, Patient } from './entities.ts';
import { phoneDigits } from './logins.ts';
import { knownOrNew } from './patients.ts';
import { sameName } from './search.ts';
import type { Tables } from './tables.ts';

/** Everybody with a file at the practice. */
export const patientsOf = (world: Tables, doctor: Doctor): Patient[] =>
  world.patientFiles.where((file) => file.doctor === doctor.id).map((file) => world.patients.at(file.patient));

const sameNumber = (one: string | null, other: string | null): boolean => phoneDigits(one) === phoneDigits(other);

/** The practice's patient who goes by this name and number or address. A name alone proves nothing. */
function known(world: Tables, doctor: Doctor, { name, phone, email }: Appointment['given']): Patient | undefined {
  return patientsOf(world, doctor).find(
    (one) =>
      sameName(givenBy(one).name, name)
      && (phone ? sameNumber(one.phone, phone) : !!email && one.email?.toLowerCase() === email.toLowerCase()),
  );
}

/** The patient whom the practice means by what it typed for a new appointment. */
export const patientFor = (world: Tables, doctor: Doctor, typed: Appointment['given']): Patient =>
  known(world, doctor, typed) ?? knownOrNew(world, typed.name, typed.phone, typed.email, typed.country);

/** The patient whom the practice means when it edits an appointment: somebody else, or the patient of before with a corrected name or number. */
export function patientAfterEdit(world: Tables, doctor: Doctor, { patient, given }: Appointment, typed: Appointment['given']): Patient {
  const [name, number] = [sameName(typed.name, given.name), sameNumber(typed.phone, given.phone)];
  const same = world.patients.at(patient);
  if (name && number) return same;
  return known(world, doctor, typed) ?? (name || number ? same : patientFor(world, doctor, { ...typed, email: null }));
}
