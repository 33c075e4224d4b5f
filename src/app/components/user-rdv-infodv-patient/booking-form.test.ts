/*
 * Checks how booking-form writes a day and reduces a typed phone number to digits.
 */
import { bookingDay, dayLabel, nationalNumber, tunisia } from './booking-form';

it('writes the day for people and for the server', () => {
  const date = new Date(2024, 1, 5, 23, 59);
  expect([dayLabel(date, false), dayLabel(new Date(2024, 2, 5), false), bookingDay(date)]).toEqual(['Lun. 5 févr. 2024', 'Mar. 5 mars 2024', '05-02-2024']);
  expect(dayLabel(date, true)).toMatch(/5.*2024/);
});

// '21612345' keeps its 216 because neither + nor 00 precedes it; a foreign code such as 212 stays
// too.
it.each([
  ['20 123 456', '20123456'], ['+216 20-123-456', '20123456'], ['0021620123456', '20123456'], ['٢٠١٢٣٤٥٦', '20123456'], ['21612345', '21612345'], ['+212650123456', '212650123456'],
])('reads the phone number %s', (text, digits) => {
  expect(nationalNumber(text, tunisia)).toBe(digits);
});
