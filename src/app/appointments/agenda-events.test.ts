/*
 * Checks how appointment records become the events and days of the agenda, and how those days are
 * then searched, filtered and narrowed to one patient. Records go through prepareEventData, and
 * daysOf takes the events on to Generaterdvbydate; told turns the resulting days into short texts
 * that are easy to compare. The search, filter and patient tests share one list of days, so the
 * functions they call must leave it as it was.
 */
import { expect, test } from 'vitest';
import type { RdvRecord, RdvStatus } from '../records/agenda';
import { AgendaSettings, Generaterdvbydate, pendingEvents, prepareEventData } from './agenda-events';
import { daysOfPatient, filterDays, historyOf, searchDays } from './day-filters';

const timed: AgendaSettings = { ConsultationDur: 20, allDay: false };
let number = 0;

function rdv(date_time: string, more: Partial<RdvRecord> = {}): RdvRecord {
  const patient = { name: 'Ali Trabelsi', phone: '20123456' };
  return { id_appointment: String(++number), date_time, status: 'Confirmé', telemed: 0, paid: 0, online: true, patient, ...more };
}

const daysOf = (records: RdvRecord[], settings = timed) => Generaterdvbydate(prepareEventData(records, settings).events);
/** "day: times" of each day. */
const told = (days: ReturnType<typeof daysOf>) =>
  days.map((day) => `${day.day}: ${day.event.map(({ startTime }) => startTime.toTimeString().slice(0, 5)).join(' ')}`);

test('an event has its end, its reminder and its fee; what the record lacks stays empty', () => {
  const { events } = prepareEventData(
    [
      rdv('2024-05-10 09:00', { duration: '2', date_notified: '2024-05-09', time_notified: '19:00:00' }),
      rdv('2024-05-10 09:00', { duration: null, date_notified: '', telemed: 1, teleprice: 50, telecurrency: '788', motif: '0' }),
      rdv('never'),
    ],
    timed,
  );
  // The duration counts consultations: 2 × 20 minutes end at 09:40, and a missing one counts as 1
  // and ends at 09:20. The motif '0' stays, since only null and undefined become null, and the
  // record dated 'never' gives no event.
  expect(events.map(({ endTime, remind, telemed, teleprice, motif }) => [endTime, remind, telemed, teleprice, motif])).toEqual([
    [new Date(2024, 4, 10, 9, 40), 'Jour -1 à 19h', false, undefined, null],
    [new Date(2024, 4, 10, 9, 20), '', true, 50, '0'],
  ]);
});

test('days come latest first, their events earliest first, and the deleted ones apart', () => {
  const records = [
    rdv('2024-05-10 14:00'),
    rdv('2024-05-10 09:00'),
    rdv('2024-05-11 10:00'),
    rdv('2024-05-11 11:00', { status: 'Supprimé', remove: { by: 'Dr', date: '10/05' } }),
  ];
  expect(told(daysOf(records))).toEqual(['11/05/2024: 10:00', '10/05/2024: 09:00 14:00']);
  expect(prepareEventData(records, timed).deleted.map(({ removeby }) => removeby?.by)).toEqual(['Dr']);
});

test('without appointment times a visit lasts its whole day, and a teleconsultation has its hour', () => {
  const { events } = prepareEventData(
    [rdv('2024-05-10 00:00', { status: 'En cours' }), rdv('2024-05-10 18:20', { status: 'En cours', telemed: 1 })],
    { ...timed, allDay: true },
  );
  expect(events.map(({ startTime, endTime, allDay }) => [startTime, endTime, allDay])).toEqual([
    [new Date(2024, 4, 10), new Date(2024, 4, 11), true],
    [new Date(2024, 4, 10, 18, 20), new Date(2024, 4, 10, 18, 40), false],
  ]);
  const waiting = (day: number, hour: number) => pendingEvents(events, new Date(2024, 4, day, hour)).map((event) => event.telemed);
  // The visit can take place until 11 May begins, so it still waits at 20:00, when the
  // teleconsultation of 18:20 is past.
  expect({ atNoon: waiting(10, 12), inTheEvening: waiting(10, 20), nextDay: waiting(11, 1) }).toEqual({
    atNoon: [false, true],
    inTheEvening: [false],
    nextDay: [],
  });
});

test('a request waits for an answer until its time', () => {
  const { events } = prepareEventData(
    [rdv('2024-05-10 09:00', { status: 'En cours' }), rdv('2024-05-10 11:00', { status: 'En cours' }), rdv('2024-05-10 12:00')],
    timed,
  );
  // It is exactly 11:00: an event that starts at this very moment still counts, 09:00 is past, and
  // the one at 12:00 is confirmed already.
  expect(pendingEvents(events, new Date(2024, 4, 10, 11)).map(({ startTime }) => startTime.getHours())).toEqual([11]);
});

/**
 * Sorted latest first, so days[2] is 5 June, the one day with two events.
 */
const days = daysOf([
  rdv('2027-06-05 09:00'),
  rdv('2027-06-05 10:00', { patient: { name: 'Mona Ali', phone: null }, online: false, status: 'Annulé' }),
  rdv('2027-06-06 09:00', { patient: { name: 'Sami', phone: '55123456' }, telemed: 1, paid: 0, online: false }),
  rdv('2027-06-07 09:00', { patient: { name: 'Sami', phone: '55123456' }, telemed: 1, paid: 1, status: 'Effectué' }),
]);

// Case, accents and the order of the words don't matter, nor do spaces in a number or the script
// of its digits. A day that doesn't exist finds nothing.
test.each([
  ['20123456', ['05/06/2027: 09:00']],
  ['5/6/2027', ['05/06/2027: 09:00 10:00']],
  ['06/06', ['06/06/2027: 09:00']],
  ['ali', ['05/06/2027: 09:00 10:00']],
  ['Àli Mona', ['05/06/2027: 10:00']],
  ['20 123 456', ['05/06/2027: 09:00']],
  ['٠٥/٠٦/٢٠٢٧', ['05/06/2027: 09:00 10:00']],
  ['\u202a۲۰ ١٢٣', ['05/06/2027: 09:00']],
  ['31/02/2027', []],
])('the search for %s', (term, found) => {
  expect(told(searchDays(days, term))).toEqual(found);
});

// 'true' and 'false' choose by `online`. 'Impayée' leaves out the visits of 5 June, though their
// `paid` is 0 too: only the teleconsultation counts.
test.each<[RdvStatus | string, string[]]>([
  ['true', ['07/06/2027: 09:00', '05/06/2027: 09:00']],
  ['false', ['06/06/2027: 09:00', '05/06/2027: 10:00']],
  ['Annulé', ['05/06/2027: 10:00']],
  ['Impayée', ['06/06/2027: 09:00']],
  ['Téléconsultation', ['07/06/2027: 09:00', '06/06/2027: 09:00']],
])('the filter %s', (option, kept) => {
  expect(told(filterDays(days, option))).toEqual(kept);
  // Filtering must not take events out of the shared days.
  expect(days[2]?.event).toHaveLength(2);
});

test("a patient's days, and no history for a patient without a phone number", () => {
  // The name decides here: the 09:00 event has a number that begins with 20, but belongs to Ali
  // Trabelsi.
  expect(told(daysOfPatient(days, { name: 'mona', phone: '20' }))).toEqual(['05/06/2027: 10:00']);
  for (const phone of ['55123456', '55 123 456', '+216 55123456']) expect(told(historyOf(days, phone))).toHaveLength(2);
  // Mona Ali has no number either; two missing numbers must not count as the same patient.
  expect(historyOf(days, null)).toEqual([]);
});
