/*
 * Checks when an owed teleconsultation turns into a free one: only if at least one fee is known
 * and none of the known ones is above nothing.
 */
import { payedOf } from './fees';

it.each([
  ['owed in euros', 0, [null, 20], 0],
  ['without a fee', 0, [null, null], 2],
  ['without a fee, in another server’s words', '0', ['0', ''], 2],
  ['of a record without fees', 0, [undefined, undefined], 0],
  ['paid before the doctor took his fee back', 1, [null, null], 1],
  ['a visit', undefined, [null, null], undefined],
])('a teleconsultation %s: %j %j counts as %j', (_, payed, fees, expected) => expect(payedOf(payed, ...fees)).toBe(expected));
