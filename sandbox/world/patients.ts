import type { Patient } from './entities.ts';
import { phoneDigits } from './logins.ts';
import type { Tables } from './tables.ts';

/** Whether a person can sign in as this patient. */
export function hasAccount(world: Tables, patient: Patient): boolean {
  const login = world.logins.at(patient.login);
  return login.password !== null || login.social.length > 0;
}

/** "Amira Ben Salah" as a given and a family name. */
export function nameParts(fullName: string): { givenName: string; name: string } {
  const [givenName = '', ...family] = fullName.trim().split(/\s+/);
  return { givenName, name: family.join(' ') };
}

/** The patient without an account who goes by this name and number; a new one when there is none. */
export function knownOrNew(world: Tables, fullName: string, phone: string | null, email: string | null, country: string): Patient {
  const { givenName, name } = nameParts(fullName);
  const known = world.patients.find(
    (one) =>
      one.givenName === givenName
      && one.name === name
      && phoneDigits(one.phone) === phoneDigits(phone)
      && one.email === email
      && !hasAccount(world, one),
  );
  if (known) return known;
  const login = world.logins.add({ role: 'patient', email: null, phone: null, password: null, social: [] });
  return world.patients.add({
    login: login.id,
    name,
    givenName,
    gender: null,
    birthDate: null,
    phone,
    country,
    email,
    address: null,
    governorate: null,
    delegation: null,
  });
}
