/*
 * Answers with the list of specialities, narrowed on request to those that at least one active,
 * visible doctor practises.
 */
import type { Endpoint } from './call.ts';

/** Every speciality, or those with doctors in a country, or with teleconsultations. */
export const specialities: Endpoint = ({ world, form }) => {
  const country = form.country('country');
  // With both flags set, one and the same doctor must meet both conditions; `country` counts only
  // under `hasdoc`.
  const hasDoctor = (id: number): boolean =>
    world.doctors.find(
      (doctor) =>
        doctor.speciality === id
        && doctor.active
        && !doctor.hidden
        && (!form.flag('hasdoc') || doctor.country === country)
        && (!form.flag('hastelemed') || doctor.telemed),
    ) !== undefined;
  const all = !form.flag('hasdoc') && !form.flag('hastelemed');
  return world.specialities
    .where((one) => all || hasDoctor(one.id))
    .map((one) => ({ id_speciality: String(one.id), title: one.name.fr, title_ar: one.name.ar }));
};
