import type { Doctor } from '../world/entities.ts';
import { kilometres, matches, pageOf, readPosition } from '../world/search.ts';
import { doctorListRecord } from '../world/views/doctor.ts';
import type { Call, Endpoint } from './call.ts';

/** A doctor's place in an order that looks random, and is the same on every page of a search. */
function shuffled(id: number, seed: number): number {
  const mixed = Math.imul(id ^ Math.imul(seed + 1, 0x9e3779b1), 0x85ebca6b);
  return (mixed ^ (mixed >>> 13)) >>> 0;
}

function wanted({ world, form }: Call, doctor: Doctor): boolean {
  const [speciality, governorate, delegation, act] = ['spe', 'gov', 'del', 'act'].map((name) => form.id(name));
  const keyword = form.text('keyword');
  const { title, first, last } = doctor;
  const practice = world.specialities.at(doctor.speciality).name;
  return (
    doctor.active
    // A search by name finds hidden profiles too.
    && (!doctor.hidden || keyword !== '')
    && (!form.has('country') || doctor.country === form.country('country'))
    && (!speciality || doctor.speciality === speciality)
    && (!governorate || doctor.governorate === governorate)
    && (!delegation || doctor.delegation === delegation)
    && (!act || doctor.acts.some((one) => one.act === act && one.active))
    && (!form.flag('homevisit') || doctor.homeVisits)
    && (!form.flag('cnam') || doctor.insurance)
    && (!form.flag('has_telemed') || doctor.telemed)
    && (!keyword || matches(keyword, title, first.fr, last.fr, first.ar, last.ar, practice.fr, practice.ar))
  );
}

/** The doctor search, and the acts of a speciality. */
export const doctors: Endpoint = (call) => {
  const { world, form } = call;
  if (form.text('view') === 'acts') {
    const acts = world.acts.where((act) => act.speciality === form.id('speciality'));
    return { acts: acts.map((act) => ({ id_acte: String(act.id), title: act.name.fr, title_ar: act.name.ar })) };
  }
  const seed = form.number('seed') ?? 0;
  const position = readPosition(form.text('latlng'));
  const rank = (doctor: Doctor): number =>
    position ? kilometres(position, doctor) : shuffled(doctor.id, seed) + (doctor.usesAgenda ? 0 : 2 ** 32);
  const found = world.doctors
    .where((doctor) => wanted(call, doctor))
    .map((doctor) => ({ doctor, rank: rank(doctor) }))
    .sort((one, other) => one.rank - other.rank);
  // The search by name or act asks for no pages: it gets a longer list at once.
  const page = form.has('page') ? pageOf(found, form.page()) : found.slice(0, 50);
  return { doctors: page.map(({ doctor }) => doctorListRecord(world, doctor)) };
};
