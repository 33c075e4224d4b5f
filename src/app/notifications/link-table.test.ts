/*
 * Checks how the address of a link turns into a subject with named arguments, and how the number
 * is read out of a key. The path cases go through `match` to matchLink, while the key cases call
 * idOf and namesDoctor directly.
 */
import { idOf, matchLink, namesDoctor } from './link-table';

/**
 * The base only completes the relative paths: matchLink reads the path and the query, not the
 * host.
 */
const match = (path: string) => matchLink(new URL(path, 'https://vantu.example'));

// Arguments from the path win over the query: for "/telemed/k1?telekey=other" both give telekey,
// and "k1" is written last. The "/web" case needs a webHost whose own path is "/web", which
// readablePath cuts off.
it.each([
  ['/medecin/cardiologue/tunis/dr-x-1234.html', { specialite: 'cardiologue', gouvernorat: 'tunis', keydoctor: 'dr-x-1234.html' }],
  ['/docteur-maroc/dentiste/rabat', { specialite: 'dentiste', gouvernorat: 'rabat' }],
  ['/طبيب-المغرب/طبيب-اسنان/الرباط', { specialite: 'طبيب-اسنان', gouvernorat: 'الرباط' }],
  ['/medecin/cardiologue/tunis?ville=dr-x-55.html', { specialite: 'cardiologue', gouvernorat: 'tunis', ville: 'dr-x-55.html' }],
  ['/question-medicale', {}],
  ['/question-medicale/c/q-77.html', { categorie: 'c', keyquestion: 'q-77.html' }],
  ['/app?mode=teleconsult:AbCd', { mode: 'teleconsult:AbCd' }],
  ['/web/medecin/cardiologue-salma-1001.html', { specialite: 'cardiologue-salma-1001.html' }],
  ['/telemed/k1?telekey=other', { telekey: 'k1' }],
])('takes from %s what its page needs', (path, args) => expect(match(path)?.args).toEqual(args));

// "/telemed/tobR" would also fit "/telemed/:telekey". The first fitting entry is taken, so the
// app's own pages must stay ahead of teleconsultation in the table.
it.each([
  // Each country's own variants of a word, and what may follow them.
  ['/سؤال-طبي-المغرب', 'questions'],
  ['/eczane-fas/x/y/z', 'pharmacies'],
  ['/docteur-maroc', 'doctors'],
  // A page of its own before any key.
  ['/telemed/tobR', 'app'],
  ['/telemed/k1', 'teleconsultation'],
])('%s is about %s', (path, subject) => expect(match(path)?.subject).toBe(subject));

// The number of segments must fit exactly: questions have a bare page and one with both category
// and key, so a category alone gives null. The last path can't be decoded, and that gives null too
// rather than an exception.
it.each(['/question-medicale/c', '/inscription', '/avis-medical/x-3.html', '/a/b/c/d/e', '/%E0%A4%A'])('knows no page at %s', (path) =>
  expect(match(path)).toBeNull(),
);

// "1234" has an id and yet names no doctor, because at least one letter must come before the
// number.
it.each([
  ['dr-x-1234.html', '1234', true],
  ['dr.x-55.html', '55', true],
  ['1234', '1234', false],
  ['thml-12.html', '12', true],
  ['cardiologue-salma-ben-youssef-1001.html', '1001', true],
  ['سلمى-بن-يوسف-1001.html', '1001', true],
  ['la-marsa', null, false],
])('reads the key %s', (key, id, doctor) => {
  expect(idOf(key)).toBe(id);
  expect(namesDoctor(key)).toBe(doctor);
});
