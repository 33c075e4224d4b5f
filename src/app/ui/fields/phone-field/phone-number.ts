import { latinDigits } from '../../../core/letters';
import type { CountryRecord, DispoCountry } from '../../../records/country';

/** Whose phone rules hold until others are known. */
export const tunisia: DispoCountry = {
  code: 'tn',
  dial_code: '+216',
  length: 8,
  name: 'Tunisie',
  name_ar: 'تونس',
  exemple: '20 123 456',
  url: 'assets/flag/tn.svg',
};

type PhoneRules = Pick<CountryRecord, 'dial_code' | 'length' | 'exemple'>;

/** In some countries the 0 before a number belongs to it, as their example shows, in others it is only dialled. */
const countsZero = ({ length, exemple }: PhoneRules): boolean => !length || !!exemple?.startsWith('0');

/**
 * A phone number as it is dialled within its country, however it was typed, pasted or filled in. Any other number stays whole: cut, it would
 * be a stranger's.
 */
export function nationalNumber(text: string, country: PhoneRules): string {
  const { dial_code, length } = country;
  const typed = latinDigits(text)
    .replace(/[\s()./\p{Pd}]/gu, '')
    .replace(/^00/, '+');
  if (!length) return typed.replace(dial_code, '');
  const [zero, digits] = countsZero(country) ? ['0', length - 1] : ['', length];
  return typed.replace(new RegExp(`^(?:\\+?${dial_code.slice(1)}0?|0)(\\d{${digits}})$`), `${zero}$1`);
}

/** Whether the text is a phone number of the country. Where nobody knows how long those are, they have eight digits at least. */
export function isPhoneNumber(text: string, country: PhoneRules): boolean {
  const number = nationalNumber(text, country);
  if (!/^\d{8,}$/.test(number) || (country.length && number.length !== country.length)) return false;
  // "055 123 456" lacks a digit where "0551 23 45 67" has nine.
  return countsZero(country) || !number.startsWith('0');
}

/** How many digits are wanted of somebody whose number is none: "8", or "+216 + 8" after a 0 that isn't counted, since the number may be another country's. */
export function wantedDigits(text: string, country: PhoneRules): string {
  const before = !countsZero(country) && nationalNumber(text, country).startsWith('0') ? `${country.dial_code} + ` : '';
  return `${before}${country.length ?? '8+'}`;
}
