/*
 * Checks the chip background for plain statuses, an unpaid teleconsultation, a request whose time
 * has passed and a deleted appointment, all against one fixed `now`.
 */
import type { AgendaEvent, RdvStatus } from '../records/agenda';
import { chipLook } from './event-look';

const now = new Date(2026, 4, 12, 9);

it.each<[RdvStatus, Partial<AgendaEvent>, string]>([
  ['Confirmé', {}, 'var(--agenda-confirme-soft)'],
  ['Confirmé', { telemed: true, payed: 0 }, 'var(--agenda-annule-soft)'],
  ['Annulé', {}, 'var(--agenda-annule-soft)'],
  ['En cours', {}, 'var(--agenda-encours-soft)'],
  ['En cours', { startTime: new Date(2026, 4, 12, 8) }, 'var(--agenda-expire-soft)'],
  ['Supprimé', {}, ''],
])('the chip of an appointment that is "%s" (%o) is %s', (type, more, colour) => {
  // The row's own fields are spread last and so win; otherwise the appointment starts a day after
  // `now`.
  const event = { type, telemed: false, payed: 0, startTime: new Date(2026, 4, 13, 9), ...more } as AgendaEvent;
  expect(chipLook(event, now)).toBe(colour);
});
