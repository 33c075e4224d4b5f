/*
 * Checks that the string '1' doesn't match the number 1.
 */
import { Filter } from './lists';

it('filters by exact values', () => {
  const items = [{ etat: '1', nom: 'a' }, { etat: 1, nom: 'b' }, { nom: 'c' }];
  expect(Filter(items, { etat: ['1'], date: [] })).toEqual([items[0]]);
  expect(Filter(items, {})).toEqual(items);
});
