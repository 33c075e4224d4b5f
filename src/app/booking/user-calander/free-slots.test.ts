import dayjs from 'dayjs';
import { freeSlots, isExcluded, SlotQuestion } from './free-slots';

const span = (start: string, end: string) => ({ start, end });
const working = [span('08:00', '12:00'), span('14:00', '17:00')];
const schedule = { 1: working, 2: working, 3: working, 4: working, 5: working, 6: [span('08:00', '13:00'), null], 7: null };
const leave = [span('2020-03-09 15:30', '2020-03-11 12:00')];
const ask = (day: string, more: Partial<SlotQuestion> = {}) =>
  freeSlots({ day: dayjs(day), now: dayjs('2020-03-01 09:00'), schedule, length: 40, leave, ...more }).map((times) => times.join(' '));
const one = (start: string, end: string, more: Partial<SlotQuestion> = {}) =>
  ask('2020-03-20', { schedule: { 5: [span(start, end), null] }, ...more })[0];

it.each<[string, Partial<SlotQuestion>, string, string]>([
  ['2020-03-02', {}, '08:00 08:40 09:20 10:00 10:40 11:20', '14:00 14:40 15:20 16:00 16:40'],
  // The first day of the leave, from 15:30 on.
  ['2020-03-09', { taken: ['08:40', '14:00', '23:15'] }, '08:00 09:20 10:00 10:40 11:20', '14:40 15:20'],
  ['2020-03-10', {}, '', ''],
  ['2020-03-11', {}, '', '14:00 14:40 15:20 16:00 16:40'],
  ['2020-03-07', { now: dayjs('2020-03-07 10:20:30') }, '11:20 12:00 12:40', ''],
  ['2020-03-07', { now: dayjs('2020-03-07 10:21:00') }, '12:00 12:40', ''],
  ['2020-03-08', {}, '', ''],
  // Over: the app lay open since then.
  ['2020-02-28', {}, '', ''],
])('on %s with %j', (day, more, first, second) => {
  expect(ask(day, more)).toEqual([first, second]);
});

it.each<[string, string, Partial<SlotQuestion>, string]>([
  ['08:00', '12:00', { length: '45' }, '08:00 08:45 09:30 10:15 11:00 11:45'],
  ['08:00', '12:00', { length: 30, leave: [span('2020-03-20 10:00', '2020-03-20 11:00')] }, '08:00 08:30 09:00 09:30 11:00 11:30'],
  ['08:00', '09:00', { length: 30, leave: [span('2020-03-18 10:00', '2020-03-20 00:00')] }, '08:00 08:30'],
  ['22:00', '24:00', { length: 60 }, '22:00 23:00'],
  ['22:00', '00:00', { length: 60 }, '22:00 23:00'],
  // From 23:00 on the notice reaches into the next day.
  ['00:00', '24:00', { length: 20, now: dayjs('2020-03-20 23:00') }, ''],
  // A length that never advances must not hang the app.
  ['08:00', '09:00', { length: '0' }, '08:00 08:30'],
  ['08:00', '09:00', { length: null }, '08:00 08:30'],
])('a session from %s to %s with %j', (start, end, more, times) => {
  expect(one(start, end, more)).toBe(times);
});

it('offers an evening that passes midnight to its end, after midnight on the next day', () => {
  const fasting = { 5: [span('09:00', '10:00'), span('21:00', '01:00')], 6: null };
  const times = (day: string) => ask(day, { schedule: fasting });
  expect(times('2020-03-20')).toEqual(['09:00 09:40', '21:00 21:40 22:20 23:00 23:40']);
  expect(times('2020-03-21')).toEqual(['00:20', '']);
  expect([6, 7].map((weekday) => isExcluded(fasting, dayjs('2020-03-15').add(weekday, 'day'), dayjs('2020-03-10')))).toEqual([false, true]);
});

it('excludes closed weekdays and days that are over, whatever their clock time', () => {
  const now = dayjs('2020-03-05 09:00');
  const excluded = (day: string, hours: SlotQuestion['schedule'] = schedule) => isExcluded(hours, dayjs(day), now);
  expect(excluded('2020-03-04 23:59')).toBe(true);
  expect(excluded('2020-03-05 00:00')).toBe(false);
  expect(excluded('2020-03-08')).toBe(true);
  expect(excluded('2020-03-06', { 5: [null, span('14:00', '17:00')] })).toBe(true);
});
