/*
 * Checks that people get a capitalised French label, while the server gets digits padded to two
 * places.
 */
import { bookingDay, dayLabel } from './booking-form';

it('writes the day for people and for the server', () => {
  // A minute before midnight, the local day must still be the one written.
  const date = new Date(2024, 1, 5, 23, 59);
  expect([dayLabel(date, false), dayLabel(new Date(2024, 2, 5), false), bookingDay(date)]).toEqual(['Lun. 5 févr. 2024', 'Mar. 5 mars 2024', '05-02-2024']);
  expect(dayLabel(date, true)).toMatch(/5.*2024/);
});
