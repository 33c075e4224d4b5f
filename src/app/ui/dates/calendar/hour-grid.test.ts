/*
 * Checks how the hour views lay out time: cutting hours into slots, widening them for entries
 * outside, joining slots into column pieces, sizing rows and placing overlapping entries.
 * Everything happens on one local day, and most cases share the same five half-hour slots.
 */
import type { CalendarEntry } from './calendar';
import { columnPieces, grownHours, placeOf, sideBySide, slotHeights, slotTimes } from './hour-grid';

const at = (time: string) => new Date(`2026-12-23T${time}:00`);
/**
 * The start time doubles as `id` and `item`, so expected results can name an entry by when it
 * begins.
 */
const entry = (from: string, to: string): CalendarEntry<string> => ({ id: from, start: at(from), end: at(to), allDay: false, item: from });
/**
 * Hours may be fractions: 8.5 is 08:30. Rows 0 to 4 begin at 08:30, 09:00, 09:30, 10:00 and 10:30.
 */
const hours = { startHour: 8.5, endHour: 11, slot: 30 };
const time = (date: Date) => date.toTimeString().slice(0, 5);

it('cuts the hours into slots, the last one begun', () => {
  expect(slotTimes(at('00:00'), hours).map(time)).toEqual(['08:30', '09:00', '09:30', '10:00', '10:30']);
  // The slot at 08:50 counts because it begins before 9, though it would end at 09:15.
  expect(slotTimes(at('00:00'), { startHour: 8, endHour: 9, slot: 25 }).map(time)).toEqual(['08:00', '08:25', '08:50']);
});

it('grows by whole slots for what lies outside the hours', () => {
  // Taking the first two values relies on `startHour` and `endHour` being the first properties of
  // the result.
  const grown = (...entries: CalendarEntry<string>[]) => Object.values(grownHours(hours, entries)).slice(0, 2);
  expect(grown()).toEqual([8.5, 11]);
  // Steps of 30 minutes back from 08:30 reach 08:00, still too late for 07:45, then 07:30. At the
  // other end 20:50 needs 21:00.
  expect(grown(entry('07:45', '08:15'), entry('19:50', '20:50'))).toEqual([7.5, 21]);
  expect(grown(entry('23:50', '23:59'))).toEqual([8.5, 24]);
});

it('makes a week’s column of free slots, what begins, and closed time in one piece', () => {
  // Times are compared as text, which works because both have two-digit hours; "24:00" therefore
  // closes nothing. A piece reads as first row, plus sign, number of rows, then its entries.
  const column = (entries: CalendarEntry<string>[], closedFrom: string) =>
    columnPieces({ date: at('00:00'), entries }, hours, (slot) => time(slot) >= closedFrom).map(
      ({ row, rows, entries: here, disabled }) =>
        `${row}+${rows}${here.map(({ item }) => ` ${item}`).join('')}${disabled ? ' closed' : ''}`,
    );
  expect(column([], '10:00')).toEqual(['0+1', '1+1', '2+1', '3+2 closed']);
  // Something long covers what follows, up to the next one, and nothing hides in closed time.
  expect(column([entry('08:30', '10:00'), entry('09:40', '10:10'), entry('10:30', '11:00')], '10:00')).toEqual([
    '0+2 08:30',
    '2+2 09:40',
    '4+1 10:30',
  ]);
  // What lies outside the hours stands at their edge.
  expect(column([entry('07:00', '07:30'), entry('18:00', '18:30')], '24:00')).toEqual(['0+1 07:00', '1+1', '2+1', '3+1', '4+1 18:00']);
});

it('makes a slot as high as its fullest day needs', () => {
  const busy = { date: at('00:00'), entries: [entry('09:00', '09:30'), entry('09:10', '09:30')] };
  // Both entries begin in the 09:00 slot, so row 1 needs 2. The callback's minimum of 1 keeps
  // empty slots from vanishing.
  expect(slotHeights([{ date: at('00:00'), entries: [] }, busy], hours, (count) => Math.max(1, count))).toEqual([1, 2, 1, 1, 1]);
});

it('puts what overlaps side by side', () => {
  const places = (...entries: CalendarEntry<string>[]) =>
    sideBySide(entries).map(({ entry: { item }, column, columns }) => `${item} ${column}/${columns}`);
  expect(places()).toEqual([]);
  // An entry that begins just as another ends doesn't overlap it, so each has the full width.
  expect(places(entry('08:00', '08:30'), entry('08:30', '09:00'))).toEqual(['08:00 0/1', '08:30 0/1']);
  // The third finds room again under the second; the fourth touches nobody.
  expect(places(entry('08:00', '10:00'), entry('08:30', '09:00'), entry('09:00', '09:30'), entry('10:00', '10:30'))).toEqual([
    '08:00 0/2',
    '08:30 1/2',
    '09:00 1/2',
    '10:00 0/1',
  ]);
  // No room for four beside one another, nor need for it later.
  const crowd = sideBySide([...'abcd'].map((item) => ({ ...entry('08:00', '08:30'), item })).concat(entry('09:00', '09:30')), 1, 3);
  // Four at once with room for three: the third column stands for "c" and also carries "d", its
  // `crowd` listing both. The entry at 09:00 starts a new group and gets the full width.
  expect(crowd.map(({ column, columns, crowd: rest }) => [column, columns, rest?.map(({ item }) => item).join('')])).toEqual([
    [0, 3, undefined],
    [1, 3, undefined],
    [2, 3, 'cd'],
    [0, 1, undefined],
  ]);
  // 09:45 is 75 minutes after 08:30, so 75 / 30 = 2.5 slots down; an hour is 2 slots high.
  expect(placeOf(entry('09:45', '10:45'), hours)).toEqual({ top: 2.5, height: 2 });
});
