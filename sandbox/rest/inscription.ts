/*
 * Tells whether an e-mail is taken and creates a patient's account. An account is two rows, the
 * login first and then the patient who carries its id. The refusals stand before the first row is
 * added, so a rejected form leaves no half-made account.
 */
import { isoDay } from '../world/dates.ts';
import { isEmail, loginByName } from '../world/logins.ts';
import { hashPassword } from '../world/passwords.ts';
import type { World } from '../world/world.ts';
import { byAction } from './call.ts';

/** The sign-up form sends names of places, the game's form their ids. */
function place(world: World, text: string, parent: number | null): number | null {
  // An id is tried first and ignores `parent`. A French or Arabic name counts only directly under
  // `parent`, so equal names under different parents stay apart.
  const name = text.toLowerCase();
  const found =
    world.locations.get(text)
    ?? world.locations.find((one) => [one.name.fr.toLowerCase(), one.name.ar].includes(name) && one.parent === parent);
  return found?.id ?? null;
}

/** A patient's own account. */
export const inscription = byAction({
  check: ({ world, form }) => ({ Exist: loginByName(world, form.text('email')) ? '1' : '0' }),
  '': ({ world, form }) => {
    const email = form.text('email');
    const password = form.text('password');
    const phone = form.maybe('phone');
    if (!isEmail(email)) return { Erreur: 'Email invalide' };
    if (loginByName(world, email)) return { Erreur: 'Email existe déjà' };
    if (!password) return { Erreur: 'Champs manquants' };
    const birth = form.date('birthdate');
    // Must be known before the delegation, whose name is looked up under this id.
    const governorate = place(world, form.text('ville'), null);
    const login = world.logins.add({ role: 'patient', email, phone, password: hashPassword(password), social: [] });
    const patient = world.patients.add({
      login: login.id,
      name: form.text('name'),
      givenName: form.text('lname'),
      gender: form.text('gender') === 'F' ? 'F' : 'H',
      birthDate: birth ? isoDay(birth) : null,
      phone,
      country: form.country('pays'),
      email,
      address: form.maybe('location'),
      governorate,
      delegation: place(world, form.text('delegation'), governorate),
    });
    return { id_patient: String(patient.id), id_login: String(login.id) };
  },
});
