import { plainLetters } from './letters';

it.each([
  ['Néphrologue', 'neph'],
  ['Cœur', 'coeur'],
  ['ŒDÈME', 'oedeme'],
  ['coeur', 'cœ'],
])('finds «%s» by «%s»', (text, search) => expect(plainLetters(text)).toContain(plainLetters(search)));
