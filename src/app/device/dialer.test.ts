/*
 * Checks that `dialled` drops separators, invisible marks and service-code signs but keeps a
 * leading plus.
 */
import { dialled } from './dialer';

it.each([
  ['71 234 567', '71234567'],
  [' +216 71+234', '+21671234'],
  ['(+216) 71 234', '+21671234'],
  ['\u202a+216 71 234\u202c', '+21671234'],
  ['*#06#71234567', '0671234567'],
])('for «%s» dials %s', (number, digits) => expect(dialled(number)).toBe(digits));
