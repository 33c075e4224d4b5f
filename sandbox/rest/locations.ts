/*
 * Lists the places directly under one parent in one country, with French and Arabic names. Both
 * flags compare a place's id with the governorate and the delegation of each doctor or pharmacy,
 * so one test serves both levels. When nothing is left, the answer is an object and not an empty
 * list.
 */
import type { Location } from '../world/entities.ts';
import type { Endpoint } from './call.ts';

/** Governorates (`parent` "0") or the delegations of one; `hasdoc` and `haspha` leave those with doctors (of the speciality `sep`) or pharmacies. */
export const locations: Endpoint = ({ world, form }) => {
  // Top-level places have null as parent: "0" becomes null here and null leaves as "0".
  const parent = form.id('parent') || null;
  const speciality = form.id('sep');
  const country = form.country('country');
  const lies =
    (place: Location) =>
    (one: { governorate: number; delegation: number }): boolean =>
      [one.governorate, one.delegation].includes(place.id);
  const doctors = world.doctors.where((one) => one.active && !one.hidden && (!speciality || one.speciality === speciality));
  const found = world.locations.where(
    (place) =>
      place.parent === parent
      && place.country === country
      && (!form.flag('hasdoc') || doctors.some(lies(place)))
      && (!form.flag('haspha') || world.pharmacies.all().some(lies(place))),
  );
  if (found.length === 0) return { response: 'No Record Find!' };
  return found.map((place) => ({
    id_location: String(place.id),
    name: place.name.fr,
    name_ar: place.name.ar,
    locname: place.name.fr,
    locname_ar: place.name.ar,
    parent: String(place.parent ?? 0),
    id_speciality: form.text('sep'),
  }));
};
