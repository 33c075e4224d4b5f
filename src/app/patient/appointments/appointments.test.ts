/*
 * Checks which actions a patient is offered for a status and a payment, and how appointments are
 * sorted.
 */
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { actionsOf, byTime } from './appointments';

/**
 * The cast lets a case name just the members that matter, and also give texts where the record has
 * numbers.
 */
const rdv = (members: object) => members as PatientRdvRecord;

it.each([
  ['a confirmed visit', { status_id: 1 }, 'cancel'],
  ['a visit that took place', { status_id: 2 }, 'cancel'],
  ['a cancelled visit', { status_id: 4 }, ''],
  ['a paid, confirmed teleconsultation', { status_id: 1, payed: 1 }, 'join'],
  ['a free, confirmed one', { status_id: 1, payed: 2 }, 'join'],
  ['an unpaid, confirmed one', { status_id: 1, payed: 0 }, 'pay cancel'],
  ['an unpaid request', { status_id: 0, payed: 0 }, 'cancel'],
  ['a paid request', { status_id: 0, payed: 1 }, ''],
  ['numbers that arrive as texts', { status_id: '1', payed: '1' }, ''],
])('%s offers: %s → %s', (_name, members, offered) => {
  // The names come in the order in which actionsOf() writes its members, hence 'pay cancel' and
  // not 'cancel pay'.
  expect(
    Object.entries(actionsOf(rdv(members)))
      .filter(([, on]) => on)
      .map(([name]) => name)
      .join(' '),
  ).toBe(offered);
});

it("sorts by time, and keeps the server's order for equal times", () => {
  const appointments = [
    ['a', '2027-01-02 09:00'],
    ['b', '2026-12-24 10:30'],
    ['c', '2027-01-02 09:00'],
  ].map(([id_appointment, date_time]) => rdv({ id_appointment, date_time }));
  // 'a' and 'c' share a time and stay in that order both ways; reversing the earliest order would
  // put 'c' before 'a'.
  expect(byTime(appointments, 'earliest').map((one) => one.id_appointment)).toEqual(['b', 'a', 'c']);
  expect(byTime(appointments, 'latest').map((one) => one.id_appointment)).toEqual(['a', 'c', 'b']);
});
