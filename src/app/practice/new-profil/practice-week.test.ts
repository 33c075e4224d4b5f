import { appforAll, changeCheck, filledWeeks, parseToArray, readWeeks, setHours, understood, writeWeeks } from './practice-week';

const closed = { 1: [null, null], 2: [null, null], 3: [null, null], 4: [null, null], 5: [null, null], 6: [null, null], 7: [null, null] };
const [morning, afternoon] = [
  { start: '08:00', end: '12:00' },
  { start: '14:00', end: '18:00' },
];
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
  const rows = setHours(changeCheck(parseToArray(closed), 'Lundi', 2, false), 'Lundi', 1, 'end', '19:30');
  const copied = appforAll(rows);
  const monday = [morning, { start: '14:00', end: '19:30' }];
  expect(week(copied)).toEqual([monday, monday, monday, monday, monday, off, off]);
  expect(week(setHours(copied, 'Lundi', 0, 'start', '09:00'))[1]).toEqual(monday);
});

it('gives weeks back letter by letter, each season with its seven days: those of another where it was never set', () => {
  const [winter, shut] = [
    JSON.stringify({ ...closed, 2: [{ start: '08:00', end: '24:00' }, null], 3: [null, afternoon] }),
    JSON.stringify(closed),
  ];
  expect(writeWeeks(readWeeks({ winter, summer: '', ramadan: 'null', telemed: null }))).toBe(
    `{"ramadan":${winter},"summer":${winter},"winter":${winter}}`,
  );
  expect(writeWeeks({ ...readWeeks([]), telemed: closed })).toBe(`{"ramadan":${shut},"summer":${shut},"winter":${shut},"telemed":${shut}}`);
  expect(JSON.parse(writeWeeks({ winter: '{"1":[{"start":"08:00","end":"12:00"}],"5":null}', summer: shut }))).toEqual({
    ramadan: { ...closed, 1: day },
    summer: closed,
    winter: { ...closed, 1: day },
  });
});

it('shows the hours that the other seasons are saved with as soon as one is given, but leaves a closed one and those of teleconsultations alone', () => {
  const [given, stored] = [{ ...closed, 1: day }, JSON.stringify(closed)];
  expect(filledWeeks({ winter: given, summer: null })).toEqual({ winter: given, summer: given, ramadan: given });
  expect(filledWeeks({ summer: stored, ramadan: given })).toEqual({ winter: given, summer: closed, ramadan: given });
  expect(filledWeeks({ telemed: given, winter: stored })).toEqual({ telemed: given, winter: stored });
});

it.each([
  ['08:00', '06:00', 'Jusqu’au lendemain à 06:00'],
  ['08:00', '08:00', 'Jusqu’au lendemain à 08:00'],
  ['08:00', '24:00', ''],
  ['08:00', '12:00', ''],
])('from %s to %s: %j', (start, end, remark) => expect(understood({ start, end })).toBe(remark));
