/*
 * Flattens a patient into text fields.
 */
import type { Patient } from '../entities.ts';

/** The patient's own account; `name` is the family name. */
export function patientProfileRecord(patient: Patient) {
  // The fallbacks must stay inside `String(...)`: without them a null governorate would turn into
  // the text "null" instead of an empty string.
  return {
    id_patient: String(patient.id),
    id_login: String(patient.login),
    name: patient.name,
    lname: patient.givenName,
    gender: patient.gender,
    phone: patient.phone,
    email: patient.email ?? '',
    birthdate: patient.birthDate ?? '',
    location: patient.address ?? '',
    country: patient.country,
    pat_gouvernorat: String(patient.governorate ?? ''),
    pat_delegation: String(patient.delegation ?? ''),
  };
}
