/*
 * Checks how a doctor's governorate and town are joined in French and in Arabic, and that an empty
 * or null part takes its comma with it.
 */
import type { LanguageService } from '../core/language.service';
import { doctorPlace } from './doctor-place';

const place = { gouvernorat: 'TUNIS', gouvernorat_ar: 'تونس', delegation: 'La Marsa', delegation_ar: 'المرسى' };

it.each([
  ['fr', {}, 'Tunis, La Marsa'],
  ['fr', { delegation: '' }, 'Tunis'],
  ['fr', { gouvernorat: null }, 'La Marsa'],
  ['ar', {}, 'تونس ، المرسى'],
])('in %s, with %o, a doctor is at «%s»', (lang, change, text) => {
  const arabic = () => lang === 'ar';
  // Arabic takes the _ar field first, then falls back to the plain one.
  const local = (one: typeof place, name: keyof typeof place) =>
    (arabic() && one[`${name}_ar` as keyof typeof place]) || one[name] || one[`${name}_ar` as keyof typeof place];
  expect(doctorPlace({ ...place, ...change }, { arabic, local } as unknown as LanguageService)).toBe(text);
});
