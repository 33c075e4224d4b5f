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
  const abroad = whole !== digits || /^\D*\+/.test(text) || (digits.length === code.length + length && digits.startsWith(code));
  if (abroad && !whole.startsWith(code)) return `+${whole}`;
  const national = abroad ? whole.slice(code.length) : digits;
  // In some countries a 0 stands where the dial code was, in others it is dialled but not counted.
  if (exemple.startsWith('0')) return !national.startsWith('0') && (abroad || national.length === length - 1) ? `0${national}` : national;
  return national.length === length + 1 && national.startsWith('0') ? national.slice(1) : national;
}
