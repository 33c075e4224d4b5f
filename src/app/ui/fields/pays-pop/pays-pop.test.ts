/*
 * Tests that searchPays ignores capitals and outer spaces, reads both names and tells accented
 * letters from plain ones.
 */
import { searchPays } from './pays-pop.component';

const countries = [
  { name: 'Tunisie', name_ar: 'تونس' },
  { name: 'Égypte', name_ar: 'مصر' },
];

it.each([
  ['', ['Tunisie', 'Égypte']],
  ['  TUN ', ['Tunisie']],
  ['تون', ['Tunisie']],
  ['egypte', []],
])('%j finds %j', (text, found) => expect(searchPays(countries, text).map(({ name }) => name)).toEqual(found));
