/*
 * Checks the search and the order of contacts on three people, one of them without a name.
 */
import { searchContacts, tickedFirst } from './contact-list';

const people = [
  { name: 'Ali Ben Salah', phone: '22123456', checked: false },
  { name: 'Sara', phone: '98765432', checked: true },
  { name: '', phone: '22000000', checked: false },
];

// Spaces alone count as no search, but "Sara " finds nobody, since the text is compared untrimmed.
// "22" misses 22000000: an entry without a name is listed but never found.
it.each([
  ['ben', ['Ali Ben Salah']],
  ['2212', ['Ali Ben Salah']],
  ['  ', ['Ali Ben Salah', 'Sara', '']],
  ['Sara ', []],
  ['22', ['Ali Ben Salah']],
])('«%s» finds %j', (text, names) => expect(searchContacts(people, text).map(({ name }) => name)).toEqual(names));

// Within the ticked and the unticked the order stays as it was.
it('puts the ticked people first', () => expect(tickedFirst(people).map(({ name }) => name)).toEqual(['Sara', 'Ali Ben Salah', '']));
