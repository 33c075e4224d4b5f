/*
 * Finds pharmacies by place, kind and name, and tells in words whether each is open now. A search
 * filters first, then sorts by distance if the caller sent a position, then cuts a page, and only
 * the rows of that page become records. The opening words are worked out afresh for each record,
 * from the clock and the pharmacy's two flags.
 */
import { minutesOfDay, wall } from '../world/clock.ts';
import type { Pharmacy } from '../world/entities.ts';
import { kilometres, matches, pageOf, readPosition } from '../world/search.ts';
import type { World } from '../world/world.ts';
import { byAction, type Call } from './call.ts';

/**
 * Minutes since midnight, 480 and 1140; the morning counts as day, the evening no longer.
 */
const [MORNING, EVENING] = [8 * 60, 19 * 60];

/** Whether a pharmacy is open, in words: from 8 to 19 h but on Sundays, at night the other way round, and always while it is on duty. An hour before a change the words tell it. */
export function openWords(pharmacy: Pick<Pharmacy, 'night' | 'onDuty'>, now: Date): string {
  const minutes = minutesOfDay(now);
  const byDay = minutes >= MORNING && minutes < EVENING;
  // The order matters: duty outranks the Sunday rule, and that rule, for day pharmacies only,
  // outranks the hours.
  if (pharmacy.onDuty) return 'Ouverte';
  if (!pharmacy.night && wall(now).weekday === 7) return 'Fermée';
  const change = byDay ? EVENING : MORNING;
  // At 18:15 this is 1140 - 1095 = 45: a day pharmacy says "Ferme dans 45 min", a night one "Ouvre
  // à 19 h". At 20:00 it is 480 - 1200 = -720; the negative value means that the change comes
  // tomorrow, so `soon` stays false.
  const left = change - minutes;
  const soon = left > 0 && left <= 60;
  // True for a day pharmacy by day and a night pharmacy by night, the two open cases.
  if (byDay !== pharmacy.night) return soon ? `Ferme dans ${left} min` : 'Ouverte';
  return soon ? `Ouvre à ${change / 60} h` : 'Fermée';
}

function pharmacyRecord(world: World, pharmacy: Pharmacy) {
  const [governorate, delegation] = [world.locations.at(pharmacy.governorate).name, world.locations.at(pharmacy.delegation).name];
  return {
    id_pharmacy: String(pharmacy.id),
    pharmaname: pharmacy.name.fr,
    pharmaname_ar: pharmacy.name.ar || null,
    phone: pharmacy.phone,
    type: pharmacy.night ? 'N' : 'J',
    is_garde: pharmacy.onDuty ? '1' : '0',
    openclose: openWords(pharmacy, new Date()),
    location: {
      lat: pharmacy.lat,
      lng: pharmacy.lng,
      address: pharmacy.address.fr,
      address_ar: pharmacy.address.ar,
      delegation: delegation.fr,
      delegation_ar: delegation.ar,
      gouvernorat: governorate.fr,
      gouvernorat_ar: governorate.ar,
    },
  };
}

function search({ world, form }: Call) {
  const [governorate, delegation] = [form.id('gov'), form.id('del')];
  const [type, keyword] = [form.text('type'), form.text('keyword')];
  const position = readPosition(form.text('latlng'));
  // An empty `type` has no test here, and `?? true` below then lets all pharmacies through.
  const types: Record<string, (pharmacy: Pharmacy) => boolean> = { J: (one) => !one.night, N: (one) => one.night, G: (one) => one.onDuty };
  const found = world.pharmacies.where(
    (one) =>
      (!governorate || one.governorate === governorate)
      && (!delegation || one.delegation === delegation)
      && (!form.has('pays') || world.locations.at(one.governorate).country === form.country('pays'))
      && (types[type]?.(one) ?? true)
      && (!keyword || matches(keyword, one.name.fr, one.name.ar)),
  );
  // Sorted before the cut, so page 0 holds the nearest ones; without `page`, the first 50 go out.
  if (position) found.sort((one, other) => kilometres(position, one) - kilometres(position, other));
  const page = form.has('page') ? pageOf(found, form.page()) : found.slice(0, 50);
  // An empty page gets the object too, even if earlier pages held pharmacies.
  return page.length ? page.map((one) => pharmacyRecord(world, one)) : { response: 'No Record Find!' };
}

/** The pharmacy finder. */
export const pharmacy = byAction({
  '': search,
  // Adds one to the pharmacy's `calls` each time; an unknown id also answers success.
  view: ({ world, form }) => {
    const found = world.pharmacies.get(form.text('id'));
    if (found) found.calls++;
    return { response: 'success' };
  },
});
