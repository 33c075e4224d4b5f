import type { CountryRecord } from '../../records/country';

/** A number may be said, typed and pasted in groups, as the examples are written. */
export const ungrouped = (text: string): string => (/^[\d\s]+$/.test(text) ? text.replace(/\s/g, '') : text);

/** What a new patient's number must be like in its country; an empty one only has to be given where `needed`. */
export function wrongNumber(number: string, country: CountryRecord | undefined, needed: boolean): boolean {
  if (!number) return needed;
  // Without an example that says so, a 0 before it may be left out, and isn't counted.
  const counted = country?.exemple ? number : number.replace(/^0/, '');
  return !/^\d{8,}$/.test(number) || (!!country?.length && counted.length !== country.length);
}
