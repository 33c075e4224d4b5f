import { plainLetters } from '../../core/letters';
import { grouped } from '../../core/lists';
import type { SpecialityItem } from '../../records/doctor-search';

/** The specialities whose name holds the text: in Arabic exactly as typed, else whatever the case and the accents. */
export function foundSpecialities(all: readonly SpecialityItem[], text: string, arabic: boolean): SpecialityItem[] {
  return all.filter(({ name, name_ar }) => (arabic ? name_ar.includes(text) : plainLetters(name).includes(plainLetters(text.trim()))));
}

/** In the order of the alphabet, under their first letters. */
export function letterGroups(specialities: readonly SpecialityItem[]): { letter: string; items: SpecialityItem[] }[] {
  const sorted = [...specialities].sort((one, other) => one.name.localeCompare(other.name, 'fr'));
  return [...grouped(sorted, ({ name }) => plainLetters(name).charAt(0).toUpperCase())].map(([letter, items]) => ({ letter, items }));
}
