/*
 * Turns the digits of a lock code into a salted PBKDF2 hash for storage, and checks typed digits
 * against what was stored. Salt and rounds are kept beside the hash, because `matches` needs both
 * to derive the same bits again.
 */
import type { LockCode } from '../../records/session';

const toHex = (bytes: Uint8Array): string => Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

async function digest(digits: readonly number[], salt: string, rounds: number): Promise<string> {
  const bytes = new TextEncoder();
  const key = await crypto.subtle.importKey('raw', bytes.encode(digits.join('')), 'PBKDF2', false, ['deriveBits']);
  return toHex(
    new Uint8Array(
      await crypto.subtle.deriveBits({ name: 'PBKDF2', hash: 'SHA-256', salt: bytes.encode(salt), iterations: rounds }, key, 256),
    ),
  );
}

export async function protect(digits: readonly number[]): Promise<LockCode> {
  const salt = toHex(crypto.getRandomValues(new Uint8Array(16)));
  const rounds = 100_000;
  return { salt, rounds, hash: await digest(digits, salt, rounds) };
}

/** Whether the digits open the lock; a list of four digits is how older versions stored them. */
export async function matches(digits: readonly number[], stored: LockCode | readonly number[] | null): Promise<boolean> {
  if (!stored) return false;
  if ('hash' in stored) return (await digest(digits, stored.salt, stored.rounds)) === stored.hash;
  // `every` is true for a list without elements, so the length has to be checked first: otherwise
  // such a list would open for whatever was typed.
  return stored.length === 4 && stored.every((digit, place) => digit === digits[place]);
}
