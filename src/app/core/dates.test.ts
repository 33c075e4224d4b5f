/*
 * Checks how the date helpers read a practice's clock, parse written dates and put them into
 * words. Where a result depends on the present, the test hands in its own "now" or "today", so the
 * day of the run doesn't matter. The language is module state shared by the tests: it starts as
 * French, and a test that switches to Arabic has to switch back for those after it.
 */
import dayjs from 'dayjs';
import {
  ageOf,
  dashDate,
  dateAtTime,
  dateFormat,
  dayDate,
  frenchDay,
  isoDateTime,
  practiceTime,
  readDate,
  shortDate,
  speakDates,
  timeAgo,
  translatedDateAtTime,
  weekday,
  weekdayLetter,
  zonedTime,
} from './dates';

/**
 * At 22:30 in Greenwich on 23 December, Los Angeles still has that afternoon and Auckland already
 * the 24th, so a helper that went by the phone's own day would show.
 */
const phones = ['Africa/Tunis', 'America/Los_Angeles', 'Pacific/Auckland'];

it.each([
  ['tn', '23/12 23:30'],
  ['ae', '24/12 02:30'],
  ['sn', '23/12 22:30'],
  ['eg', '24/12 00:30'],
  [undefined, '23/12 23:30'],
])('reads the clock of %s, wherever the phone is', (country, time) => {
  for (const zone of phones) {
    vi.stubEnv('TZ', zone);
    expect(practiceTime(country, new Date('2026-12-23T22:30:00Z')).format('DD/MM HH:mm'), zone).toBe(time);
  }
});

it.each([
  ['tn', '+01:00'],
  ['ae', '+04:00'],
  ['sn', '+00:00'],
])('tells the world a time in %s, wherever the phone is', (country, offset) => {
  for (const zone of phones) {
    vi.stubEnv('TZ', zone);
    // The text is parsed in the phone's zone: another instant each round, but the same 09:05. For
    // "tn", 09:05 taken as Greenwich time shows 10:05 on the practice's clock: 60 minutes ahead,
    // hence +01:00.
    expect(zonedTime(dayjs('2026-12-23 09:05'), country), zone).toBe(`2026-12-23T09:05:00${offset}`);
  }
});

// 23:30 the next day is 37 hours off, which the library would round to two days; from midnight to
// midnight it is one. 08:30 has 22 full hours and counts as a day already, 03:00 with 17 doesn't.
it.each([
  ['2026-12-22 13:01', 'dans 3 heures'],
  ['2026-12-22 09:00', 'il y a une heure'],
  ['x', ''],
  // From the next day on people count days, whatever the hour.
  ['2026-12-23 03:00', 'dans 17 heures'],
  ['2026-12-23 08:30', 'dans un jour'],
  ['2026-12-23 23:30', 'dans un jour'],
  ['2026-12-24 00:10', 'dans 2 jours'],
  ['2026-12-20 23:00', 'il y a 2 jours'],
])('at ten tells how far away %s is: %s', (time, words) => {
  expect(dateFormat(time, dayjs('2026-12-22 10:00'))).toBe(words);
});

it('takes what comes from a clock ahead of the phone’s for new', () => {
  expect(['2026-12-22 10:02', '2026-12-22 12:00', '2026-12-22 08:00', ''].map((time) => timeAgo(time, dayjs('2026-12-22 10:00')))).toEqual([
    'il y a quelques secondes',
    'dans 2 heures',
    'il y a 2 heures',
    '',
  ]);
});

it.each([
  ['05/03/2024', '2024-03-05 00:00'],
  ['05-03-2024 09:10:11', '2024-03-05 09:10'],
  ['2024-03-05 09:10', '2024-03-05 09:10'],
  ['2024/03/05', '2024-03-05 00:00'],
  ['2024-03-05T09:10:00', '2024-03-05 09:10'],
  ['2024-03-05 09:10:00.000', '2024-03-05 09:10'],
  [new Date(2024, 2, 5, 9, 10), '2024-03-05 09:10'],
  ['31/02/2024', ''],
  ['2024-03-05 soir', ''],
  ['5/3/2024', ''],
  ['', ''],
  [null, ''],
])('reads %s', (text, date) => {
  expect(isoDateTime(text)).toBe(date);
  expect(readDate(text) === null).toBe(date === '');
});

it.each([
  ['1990-03-07', '2024-03-06', 33],
  ['07/03/1990', '2024-03-07', 34],
  ['2024-03-08', '2024-03-07', null],
  ['mars 1990', '2024-03-07', null],
  ['', '2024-03-07', null],
])('tells the age of somebody born on %s on %s', (birth, today, age) => expect(ageOf(birth, dayjs(today))).toBe(age));

it('writes dates in the words of the language', () => {
  expect(dashDate('2026-12-23')).toBe('23-12-2026');
  const withTime = () => [dateAtTime, translatedDateAtTime].map((write) => write('2026-12-23 09:05'));
  expect(withTime()).toEqual(['23/12/2026 à 09:05', '23/12/2026 à 09:05']);
  expect(shortDate('2026-12-23')).toBe('mer. 23 déc. 2026');
  expect(dayDate('2026-03-05')).toBe('jeu. 5 mars 2026');
  speakDates('ar-tn');
  expect(withTime()).toEqual(['23/12/2026 à 09:05', '23/12/2026 09:05']);
  expect(shortDate('2026-12-23')).toContain('ديسمبر');
  expect({ day: weekday('2026-12-23'), letter: weekdayLetter('2026-12-23') }).toEqual({ day: 'أربعاء', letter: 'أ' });
  // The titles of the practice's screens are French always.
  expect(frenchDay('2026-12-23')).toBe('mer. 23 décembre 2026');
  speakDates('fr');
  expect({ day: weekday('2026-12-23'), letter: weekdayLetter('2026-12-23') }).toEqual({ day: 'mer', letter: 'M' });
});

it('counts in Arabic as Arabic does', () => {
  speakDates('ar-tn');
  const now = dayjs('2026-12-21 08:00');
  // Two has a form of its own, 3 to 10 take the plural, and from 11 on the singular returns, so 10
  // and 11 test the border.
  expect([1, 2, 10, 11].map((hours) => dateFormat(now.add(hours, 'hour'), now))).toEqual([
    'بعد ساعة',
    'بعد ساعتين',
    'بعد 10 ساعات',
    'بعد 11 ساعة',
  ]);
  expect([2, 3, 12].map((days) => dateFormat(now.subtract(days, 'day'), now))).toEqual(['منذ يومين', 'منذ 3 أيام', 'منذ 12 يومًا']);
  speakDates('fr');
});
