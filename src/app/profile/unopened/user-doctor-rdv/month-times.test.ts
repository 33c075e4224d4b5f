/*
 * Checks the half hours offered on a day against a fixed present, 5 February 2024 at 10:10, so
 * that the results don't depend on the clock.
 */
import dayjs from 'dayjs';
import type { OpeningHoursRow } from '../../../doctors/opening-hours/opening-hours-row';
import { timesOf } from './month-times';

const now = dayjs('2024-02-05 10:10');
/**
 * Cuts "08:00-10:00" into start and end; null stays null, a session that doesn't take place. All
 * seven weekdays get the same row, so the weekday of the date plays no part.
 */
const times = (day: string, ...sessions: (string | null)[]) => {
  const row: OpeningHoursRow = {
    day: '',
    seance: 2,
    times: sessions.map((session) => session && { start: session.slice(0, 5), end: session.slice(6) }).map((one) => one || null),
  };
  return timesOf(
    Array.from({ length: 7 }, () => row),
    dayjs(day),
    now,
  ).map((list) => list.join(' '));
};

// From 08:15 the steps end at 08:45, as 09:15 is past the end. A session until 24:00 stops at
// 23:30, so no time falls on the next day. On the present day 10:00 is over and 10:30 comes first.
// An end before the start gives no times.
it.each([
  ['2024-02-06', '08:00-10:00', null, '08:00 08:30 09:00 09:30 10:00', ''],
  ['2024-02-06', '08:15-09:00', '23:00-24:00', '08:15 08:45', '23:00 23:30'],
  ['2024-02-05', '08:00-12:00', '14:00-15:00', '10:30 11:00 11:30 12:00', '14:00 14:30 15:00'],
  ['2024-02-06', '12:00-08:00', null, '', ''],
])('on %s, %s and %s', (day, first, second, ...expected) => {
  expect(times(day, first, second)).toEqual(expected);
});
