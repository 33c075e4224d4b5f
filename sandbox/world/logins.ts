import type { Login } from './entities.ts';
import type { Tables } from './tables.ts';

/** The digits that tell two phone numbers apart, however they are written: "+216 98 123 456" is "98123456". */
export const phoneDigits = (text: string | null): string =>
  (text ?? '')
    .replace(/\D/g, '')
    .replace(/^(00)?216(?=\d{8}$)/, '')
    .replace(/^00/, '');

export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(text);

/** The login that an e-mail address or a phone number opens. */
export function loginByName(world: Tables, name: string): Login | undefined {
  const text = name.trim().toLowerCase();
  if (text.includes('@')) return world.logins.find((one) => one.email?.toLowerCase() === text);
  const digits = phoneDigits(text);
  return digits ? world.logins.find((one) => phoneDigits(one.phone) === digits) : undefined;
}
