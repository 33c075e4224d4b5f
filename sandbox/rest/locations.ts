import type { Endpoint } from './call.ts';

/** Governorates (`parent` "0") or the delegations of one; with `hasdoc` only those that have doctors of the speciality `sep`. */
export const locations: Endpoint = ({ world, form }) => {
  const parent = form.id('parent') || null;
  const speciality = form.id('sep');
  const country = form.country('country');
  const found = world.locations.where((place) => place.parent === parent && place.country === country && (!form.flag('hasdoc') || world.doctors.find((doctor) =>
    [doctor.governorate, doctor.delegation].includes(place.id) && doctor.active && !doctor.hidden && (!speciality || doctor.speciality === speciality))));
  if (found.length === 0) return { response: 'No Record Find!' };
  return found.map((place) => ({
    id_location: String(place.id), name: place.name.fr, name_ar: place.name.ar, locname: place.name.fr, locname_ar: place.name.ar,
    parent: String(place.parent ?? 0), id_speciality: form.text('sep'),
  }));
};
