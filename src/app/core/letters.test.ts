/*
 * Checks that searches, digits and decimals read the same whichever keyboard or invisible
 * direction marks the text came with.
 */
import { digitsOf, plainLetters, typedDecimal } from './letters';

it.each([
  ['Néphrologue', 'neph'],
  ['Cœur', 'coeur'],
  ['ŒDÈME', 'oedeme'],
  ['coeur', 'cœ'],
  ['Leïla 20123456', '\u202a٢٠١٢٣\u202c'],
])('finds «%s» by «%s»', (text, search) => expect(plainLetters(text)).toContain(plainLetters(search)));

it.each(['20 123 456', '٢٠ ١٢٣ ٤٥٦', '۲۰ ۱۲۳ ۴۵۶', '\u206820\u00a0123\u00a0456\u2069'])('reads the digits of %j', (typed) =>
  expect(digitsOf(typed)).toBe('20123456'),
);

// Only one comma becomes a point, so "1.250,500" turns into "1.250.500" and is no number. Blank
// text gives NaN, not 0.
it.each([
  ['62,5', 62.5],
  ['٦٢٫٥', 62.5],
  ['۶۲', 62],
  [' 1 250.500 ', 1250.5],
  ['60-65', NaN],
  ['1.250,500', NaN],
  ['  ', NaN],
])('reads the number %j as %d', (typed, number) => expect(typedDecimal(typed)).toBe(number));
