import { digitsOf } from '../../../core/letters';
import type { DispoCountry } from '../../../records/country';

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

/**
 * A phone number as it is dialled within its country, however it was typed, pasted or filled in. One of another country
 * keeps its plus sign, so that it never passes for a shorter number of this one.
 */
export function nationalNumber(text: string, { dial_code, length, exemple }: DispoCountry): string {
  const digits = digitsOf(text);
  const code = digitsOf(dial_code);
  const whole = digits.replace(/^00/, '');
  // In some countries a 0 stands where the dial code was, in others it is dialled but not counted.
  const leads = exemple.startsWith('0');
  const counted = leads ? length - 1 : length;
  const afterCode = digits.startsWith(code) ? digits.slice(code.length) : null;
  const abroad = whole !== digits || /^\D*\+/.test(text) || afterCode?.replace(/^0/, '').length === counted;
  if (abroad && !whole.startsWith(code)) return `+${whole}`;
  const national = abroad ? whole.slice(code.length) : digits;
  if (leads)
    return !national.startsWith('0') && (abroad || (afterCode === null && national.length === counted)) ? `0${national}` : national;
  return national.length === length + 1 && national.startsWith('0') ? national.slice(1) : national;
}

/**
 * What the field holds once somebody has typed into it. A whole number takes no further digit, wherever that is typed, unless it
 * begins as one with its dial code does.
 */
export function typedNumber(text: string, country: DispoCountry, before: string): string {
  const number = nationalNumber(text, country);
  if (number.startsWith('+') || number.startsWith(digitsOf(country.dial_code))) return number;
  if (number.length <= Math.max(country.length, before.length)) return number;
  return before.length < country.length ? number.slice(0, country.length) : before;
}
