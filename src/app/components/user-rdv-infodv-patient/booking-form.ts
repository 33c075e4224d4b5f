import dayjs from 'dayjs';
import type { DispoCountry } from '../../records/country';
import { digitsOf } from '../../services/custom-function';

/** Whose phone rules hold until others are known. */
export const tunisia: DispoCountry = {
  code: 'tn', dial_code: '+216', length: 8, name: 'Tunisie', name_ar: 'تونس', exemple: '20 123 456', url: 'assets/flag/tn.svg',
};

/** The day of a booking as people read it. */
export function dayLabel(date: Date, arabic: boolean): string {
  const parts = { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' } as const;
  if (arabic) return date.toLocaleDateString('ar-TN', parts);
  const label = date.toLocaleDateString('fr-FR', parts);
  return label.charAt(0).toUpperCase() + label.slice(1);
}

/** The day of a booking as the server reads it. */
export function bookingDay(date: Date): string {
  return dayjs(date).format('DD-MM-YYYY');
}

/** The digits of a phone number within its country, however it was typed, pasted or filled in: a leading dial code goes. */
export function nationalNumber(text: string, { dial_code }: DispoCountry): string {
  const digits = digitsOf(text);
  if (!/^\s*(\+|00)/.test(text)) return digits;
  const whole = digits.replace(/^00/, '');
  return whole.startsWith(digitsOf(dial_code)) ? whole.slice(dial_code.length - 1) : digits;
}
