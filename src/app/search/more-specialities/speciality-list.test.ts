/*
 * Checks the filter and the grouping of specialities on four names, two of them with an accent.
 */
import { foundSpecialities, letterGroups } from './speciality-list';

const item = (name: string, name_ar = '') => ({ id: name, name, name_ar });
const all = [item('Néphrologue', 'طب أمراض الكلى'), item('Échographiste'), item('Dentiste', 'طبيب أسنان'), item('Neurologue', 'طب أعصاب')];

it('finds French names whatever the accents, Arabic ones as typed', () => {
  const names = (text: string, arabic = false) => foundSpecialities(all, text, arabic).map(({ name }) => name);
  // The blank is trimmed, and both sides are compared as plain letters, so "NEPH" meets "Néph".
  expect(names(' NEPH')).toEqual(['Néphrologue']);
  expect(names('أسنان', true)).toEqual(['Dentiste']);
  expect(names('xyz', true)).toEqual([]);
  expect(names('', true)).toHaveLength(4);
});

it('orders by the alphabet, accents aside', () => {
  // É counts as E, and "Néphrologue" comes before "Neurologue" because p precedes u.
  expect(letterGroups(all).map(({ letter, items }) => `${letter}: ${items.map(({ name }) => name).join(', ')}`)).toEqual([
    'D: Dentiste',
    'E: Échographiste',
    'N: Néphrologue, Neurologue',
  ]);
});
