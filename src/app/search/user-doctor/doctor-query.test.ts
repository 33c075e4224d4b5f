/*
 * Checks which fields a doctor query sends for one page, and when a search text counts as part of
 * a doctor's name.
 */
import { doctorFields, DoctorQuery, hasNameWord } from './doctor-query';

const query: DoctorQuery = { country: 'tn', seed: 7, speciality: '29', governorate: '1', homeVisit: false, cnam: false };
/**
 * Undefined fields are left out before joining, so the expected text shows just what has a value,
 * in the order of the fields.
 */
const sent = (changes: Partial<DoctorQuery>, page = 0) =>
  Object.entries(doctorFields({ ...query, ...changes }, page))
    .filter(([, value]) => value !== undefined)
    .map((field) => field.join('='))
    .join(' ');

it('asks for a governorate, a delegation or a position', () => {
  expect(sent({}, 2)).toBe('page=2 view=doc country=tn seed=7 spe=29 gov=1');
  expect(sent({ delegation: '14', cnam: true })).toBe('page=0 view=doc country=tn seed=7 spe=29 gov=1 del=14 cnam=1');
  // The position displaces both the governorate and the delegation, although the query holds all
  // three.
  expect(sent({ delegation: '14', position: { latitude: 36.8, longitude: 10.1 }, homeVisit: true })).toBe(
    'page=0 view=doc country=tn seed=7 latlng=36.8,10.1 spe=29 homevisit=1',
  );
});

// One matching word is enough, as in "foo youssef"; blanks alone split into empty words, which
// match nothing.
it.each([
  ['salma', true],
  ['BEN YOUSSEF', true],
  ['foo youssef', true],
  ['سلمى', true],
  ['foo', false],
  ['  ', false],
])('finds the doctor by the words %j: %j', (words, found) => {
  expect(hasNameWord({ name: 'Salma Ben Youssef', name_ar: 'سلمى بن يوسف' }, words)).toBe(found);
  expect(hasNameWord({ name: 'Ali Trabelsi', name_ar: null }, words)).toBe(false);
});
