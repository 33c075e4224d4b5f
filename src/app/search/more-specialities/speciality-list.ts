import type { SpecialityItem } from '../../records/doctor-search';

/** Lower case without accents: "neph" finds "Néphrologue". */
const plain = (text: string): string => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** The specialities whose name holds the text: in Arabic exactly as typed, else whatever the case and the accents. */
export function foundSpecialities(all: readonly SpecialityItem[], text: string, arabic: boolean): SpecialityItem[] {
  return all.filter(({ name, name_ar }) => (arabic ? name_ar.includes(text) : plain(name).includes(plain(text.trim()))));
}

/** In the order of the alphabet, under their first letters. */
export function letterGroups(specialities: readonly SpecialityItem[]): { letter: string; items: SpecialityItem[] }[] {
  const groups = new Map<string, SpecialityItem[]>();
  for (const item of specialities.toSorted((one, other) => one.name.localeCompare(other.name, 'fr'))) {
    const letter = plain(item.name).charAt(0).toUpperCase();
    groups.set(letter, [...(groups.get(letter) ?? []), item]);
  }
  return [...groups].map(([letter, items]) => ({ letter, items }));
}
