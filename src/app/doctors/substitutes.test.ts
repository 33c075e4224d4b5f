/*
 * Pins the edges of a substitute's period to the minute, and the choice between overlapping
 * entries.
 */
import dayjs from 'dayjs';
import { substituteOn } from './substitutes';

const one = { name: 'Leila', start_date: '2024-02-10', end_date: '2024-02-10' };

it.each([
  ['2024-02-09 23:59', undefined],
  ['2024-02-10 00:00', 'Leila'],
  ['2024-02-10 23:59', 'Leila'],
  ['2024-02-11 00:00', undefined],
])('a one-day substitute on %s: %s', (day, name) => {
  expect(substituteOn([one], dayjs(day))?.name).toBe(name);
});

it('prefers the later of two entries, and knows none without a list', () => {
  // Sami starts earlier than Leila, yet wins: the place in the list decides, not the start date.
  const two = { name: 'Sami', start_date: '2024-02-01', end_date: '2024-02-20' };
  expect(substituteOn([one, two], dayjs('2024-02-10'))?.name).toBe('Sami');
  expect(substituteOn(undefined, dayjs())).toBeNull();
});
