/*
 * Checks the functions that turn stored opening hours into rows for the editor and back. Weeks are
 * objects with the keys 1 to 7, rows are a list from Monday to Sunday, and a day is a pair of
 * sessions in which null means none. The tests chain the functions as an editor would, feeding the
 * rows of one step into the next.
 */
import {
  appforAll,
  changeCheck,
  closedWeek,
  everySeason,
  parseToArray,
  parseToObject,
  readWeeks,
  setHours,
  understood,
} from './practice-week';

const closed = { 1: [null, null], 2: [null, null], 3: [null, null], 4: [null, null], 5: [null, null], 6: [null, null], 7: [null, null] };
const [morning, afternoon] = [
  { start: '08:00', end: '12:00' },
  { start: '14:00', end: '18:00' },
];
/**
 * Leaves just the times of the rows, so that the expectations don't depend on their other fields.
 */
const week = (rows: ReturnType<typeof parseToArray>) => rows.map(({ times }) => times);
const day = [morning, null];
const off = [null, null];

it.each([
  ['Monday opened speaks for the working week', 'Lundi', 1, false, [day, day, day, day, day, off, off]],
  ['another day for itself', 'Merc', 2, false, [off, off, [morning, afternoon], off, off, off, off]],
  ['without times a day is open as a whole', 'Sam.', 1, true, [off, off, off, off, off, [{ start: '00:00', end: '24:00' }, null], off]],
] as const)('%s', (_, name, seance, withoutHours, expected) => {
  expect(week(changeCheck(parseToArray(null), name, seance, withoutHours))).toEqual(expected);
});

it('copies Monday to the working week, and a later change stays Monday’s', () => {
  // Opens Monday with two sessions, then moves the end of the second, at index 1, from 18:00 to
  // 19:30.
  const rows = setHours(changeCheck(parseToArray(closed), 'Lundi', 2, false), 'Lundi', 1, 'end', '19:30');
  const copied = appforAll(rows);
  const monday = [morning, { start: '14:00', end: '19:30' }];
  expect(week(copied)).toEqual([monday, monday, monday, monday, monday, off, off]);
  // Index 1 is Tuesday. If the copied days shared their sessions with Monday, its new start would
  // show up here too.
  expect(week(setHours(copied, 'Lundi', 0, 'start', '09:00'))[1]).toEqual(monday);
});

it('gives weeks back letter by letter, each season with its seven days: those of another where it was never set', () => {
  const written = (opening: Parameters<typeof readWeeks>[0]) => JSON.stringify(everySeason(readWeeks(opening), 'winter', closedWeek));
  const [winter, shut] = [
    JSON.stringify({ ...closed, 2: [{ start: '08:00', end: '24:00' }, null], 3: [null, afternoon] }),
    JSON.stringify(closed),
  ];
  // Empty text and the text `null` both count as never set, so these seasons take the winter's
  // week.
  expect(written({ winter, summer: '', ramadan: 'null', telemed: null })).toBe(
    `{"ramadan":${winter},"summer":${winter},"winter":${winter}}`,
  );
  expect(written([])).toBe(`{"ramadan":${shut},"summer":${shut},"winter":${shut}}`);
  // Hours of teleconsultations were set first: that has closed no season.
  const summer = parseToObject(parseToArray({ 1: [morning] }));
  // All seasons are closed and only teleconsultations have hours, so the closed winter counts as
  // not set and takes the summer's week.
  expect(everySeason({ ...readWeeks({ winter: shut, summer: shut, ramadan: shut, telemed: winter }), summer }).winter).toBe(summer);
  // Missing days and sessions are filled with null. The summer is closed on purpose here and stays
  // so, while Ramadan follows the winter.
  expect(written({ telemed: winter, winter: '{"1":[{"start":"08:00","end":"12:00"}],"5":null}', summer: shut })).toBe(
    JSON.stringify({ ramadan: { ...closed, 1: day }, summer: closed, winter: { ...closed, 1: day }, telemed: JSON.parse(winter) }),
  );
});

// An end at or before the start means the next day, so 08:00 to 08:00 lasts a whole day. 24:00
// still belongs to the same day and gets no remark.
it.each([
  ['08:00', '06:00', 'Jusqu’au lendemain à 06:00'],
  ['08:00', '08:00', 'Jusqu’au lendemain à 08:00'],
  ['08:00', '24:00', ''],
  ['08:00', '12:00', ''],
])('from %s to %s: %j', (start, end, remark) => expect(understood({ start, end })).toBe(remark));
