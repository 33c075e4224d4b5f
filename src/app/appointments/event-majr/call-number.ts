import type { PatientRecord } from '../../records/agenda';
import type { CountryRecord } from '../../records/country';

export const countryOf = (countries: readonly CountryRecord[] | null, { country }: PatientRecord): CountryRecord | undefined =>
  countries?.find(({ code }) => code === (country?.toLowerCase() || 'tn'));

/** A number as it reads behind its dial code. */
export const setPhonePrefix = (phone: string): string => phone.replace(/^0/, '');

/** What the phone dials: with the code of the patient's country, where that is known. */
export function callNumber(patient: PatientRecord, countries: readonly CountryRecord[] | null): string {
  const phone = patient.phone ?? '';
  const country = patient.country ? countryOf(countries, patient) : undefined;
  if (!country || /^(\+|00)/.test(phone)) return phone;
  return country.dial_code + (country.code === 'tn' ? phone : setPhonePrefix(phone));
}
