/*
 * Checks how a doctor's record becomes the calendar's span, its closed days and its closed slots.
 * `week` writes an opening week as JSON text, the same from Monday to Friday; the tests put such
 * texts into `opening`, and most send them through `workingHours`. The dates are fixed, since the
 * month decides which season's week counts.
 */
import { closed, getWorkdays, intervalDisabled, VerifConfig, workingHours } from './working-hours';

/** Every weekday the same, and a closed weekend. */
const week = (...sessions: [string, string][]) =>
  JSON.stringify({
    ...Object.fromEntries(
      [1, 2, 3, 4, 5].map((day) => [day, [0, 1].map((at) => (sessions[at] ? { start: sessions[at][0], end: sessions[at][1] } : null))]),
    ),
    6: [null, null],
    7: [null, null],
  });
const winter = week(['08:30', '12:00'], ['14:00', '18:15']);
const [january, july] = [new Date(2027, 0, 4), new Date(2027, 6, 5)];
/** A time of 4 January 2027, a Monday. */
const at = (hour: number, minute = 0, day = 4) => new Date(2027, 0, day, hour, minute);

// The start stays exact while the end is raised to a full hour: 08:30 is 510 / 60 = 8.5, and 18:15
// is 1095 / 60 = 18.25, so 19. Teleconsultations widen the span, here from 19 to 22.
it.each([
  ["the season's week, its end rounded up", { opening: { winter } }, january, [8.5, 19]],
  ['summer', { opening: { winter, summer: week(['07:00', '13:00']) } }, july, [7, 13]],
  ['the month of fasting', { opening: { winter, ramadan: week(['09:00', '15:00']) }, is_ramadan: 1 }, january, [9, 15]],
  ['a month of fasting without hours of its own', { opening: { winter }, is_ramadan: 1 }, january, [8.5, 19]],
  ['teleconsultations in the evening', { opening: { winter, telemed: week(['19:00', '21:30']) }, has_telemed: 1 }, january, [8.5, 22]],
  ['nothing yet', { opening: [] as const }, january, [8, 21]],
])('the calendar spans %s', (_what, doctor, now, hours) => {
  const { startHour, endHour } = workingHours(doctor, now);
  expect([startHour, endHour]).toEqual(hours);
});

it('closes what lies outside the sessions or in an absence: a whole day, or an afternoon slot by slot', () => {
  const holiday = [
    { start: '2027-01-05 00:00', end: '2027-01-05 23:59' },
    { start: '2027-01-06 14:00', end: '2027-01-06 18:15' },
  ];
  const hours = workingHours({ opening: { winter }, duration: '30', holiday }, january);
  // The absence on the 5th covers the sessions from first start to last end, so the day is closed.
  // On the 6th it begins at 14:00, which leaves the morning and so the day open. The 9th is a
  // Saturday.
  expect([4, 5, 6, 9].filter((day) => getWorkdays(hours, at(0, 0, day)))).toEqual([5, 9]);
  const open = (slot: Date) => !intervalDisabled(hours, slot);
  const monday = [at(8), at(8, 30), at(11, 30), at(12), at(14), at(18), at(18, 30)];
  // What counts is the minute a slot begins: 18:00 is open, though its 30 minutes run past 18:15,
  // and 12:00 is closed because a session's end is excluded.
  expect(monday.filter(open)).toEqual([at(8, 30), at(11, 30), at(14), at(18)]);
  expect([at(11, 30, 6), at(14, 0, 6)].filter(open)).toEqual([at(11, 30, 6)]);
});

it('an evening of the fasting month goes on after midnight', () => {
  const hours = workingHours(
    { opening: { ramadan: week(['09:00', '14:00'], ['21:00', '01:00']) }, is_ramadan: 1, duration: '30' },
    january,
  );
  // The evening session is split at midnight, so the span runs from the hour after midnight to the
  // end of the day.
  expect({ start: hours.startHour, end: hours.endHour }).toEqual({ start: 0, end: 24 });
  // Saturday has Friday's last hour alone.
  const slots = [at(23, 30), at(0, 30, 5), at(1, 0, 5), at(0, 30, 9), at(9, 0, 9), at(0, 30, 4)];
  // Tuesday 00:30 belongs to Monday's evening; Monday 00:30 is closed, as Sunday has no session.
  expect(slots.filter((slot) => !intervalDisabled(hours, slot))).toEqual([at(23, 30), at(0, 30, 5), at(0, 30, 9)]);
});

// `VerifConfig` compares with `closed` as text, so the same week with spaces after its commas
// counts as set.
it.each([
  ['no hours: asked', { opening: [] as const }, false],
  ['the closed week: asked', { opening: { winter: closed } }, false],
  ['the hours of another season: asked', { opening: { summer: winter } }, false],
  ['a closed week written by hand: not asked', { opening: { winter: closed.replaceAll(',', ', ') } }, true],
  ['those of the month of fasting while it lasts: not asked', { opening: { ramadan: winter }, is_ramadan: 1 }, true],
])('a doctor with %s for his hours', (_what, doctor, set) => expect(VerifConfig(doctor, january)).toBe(set));

it('never has a slot without an end', () => {
  // A duration that isn't above 0 falls back to 30 minutes.
  const hours = workingHours({ opening: { winter }, duration: 0 as number }, january);
  expect({ slot: hours.slot, start: hours.startHour, end: hours.endHour }).toEqual({ slot: 30, start: 8.5, end: 19 });
});
