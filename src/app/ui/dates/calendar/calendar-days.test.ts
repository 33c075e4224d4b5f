/*
 * Checks the day arithmetic behind the calendar's views: which days a view covers, how periods are
 * shifted and counted, and how things are looked up by day. Dates are written and compared as
 * local time.
 */
import dayjs from 'dayjs';
import type { CalendarMode } from './calendar';
import { dayKey, daysShown, indexByDay, periodOf, periodsBetween, rangeShown } from './calendar-days';

const text = (date: Date) => dayjs(date).format('DD/MM/YY HH:mm');
const day = (value: string) => dayjs(value).toDate();

// Each row gives mode, date, number of days, first midnight and the midnight after the last day.
// December 2026 runs from Monday 30 November to Sunday 3 January: 5 weeks, so 35 days.
it.each<[CalendarMode, string, number, string, string]>([
  // A month's whole weeks, its neighbours' days too.
  ['month', '2026-12-23 09:00', 35, '30/11/26 00:00', '04/01/27 00:00'],
  ['month', '2027-02-10', 28, '01/02/27 00:00', '01/03/27 00:00'],
  ['month', '2026-08-31', 42, '27/07/26 00:00', '07/09/26 00:00'],
  // A Sunday belongs to the week before it.
  ['week', '2027-01-03 23:59', 7, '28/12/26 00:00', '04/01/27 00:00'],
  ['day', '2026-12-31 12:00', 1, '31/12/26 00:00', '01/01/27 00:00'],
])('shows whole days: %s around %s', (mode, date, days, start, end) => {
  const range = rangeShown(mode, day(date));
  expect({ days: daysShown(mode, day(date)).length, start: text(range.startTime), end: text(range.endTime) }).toEqual({ days, start, end });
});

it('counts periods by the calendar, there and back', () => {
  for (const mode of ['month', 'week', 'day'] as const) {
    const first = periodOf(mode, day('2026-01-31 10:00'));
    // Over both changes of the clock.
    for (const by of [-400, -1, 0, 1, 13, 300]) expect(periodsBetween(mode, day('2026-01-31 10:00'), periodOf(mode, first, by))).toBe(by);
  }
  // Merely raising the month of 31 January would overflow into March.
  expect(text(periodOf('month', day('2026-01-31'), 1))).toBe('01/02/26 00:00');
});

it('finds what begins on a day', () => {
  const index = indexByDay(['2026-12-24 08:00', '2026-12-23 23:59', '2026-12-23 00:00', '2027-12-23 10:00'], day);
  // Order within a day is that of the list, not of the clock, and the same date a year later has
  // another key.
  expect(index.get(dayKey(day('2026-12-23 15:00')))).toEqual(['2026-12-23 23:59', '2026-12-23 00:00']);
  expect(index.get(dayKey(day('2026-12-25')))).toBeUndefined();
});
