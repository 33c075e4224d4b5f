import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

// A digest far cheaper than a real server's: nothing here outlives the process, and every test logs in.
export const hashPassword = (text: string, salt = randomBytes(12).toString('hex')): string =>
  `${salt}:${scryptSync(text, salt, 32, { N: 1024 }).toString('hex')}`;

export function isPassword(text: string, hash: string | null): boolean {
  const salt = hash?.split(':')[0];
  if (!hash || !salt) return false;
  return timingSafeEqual(Buffer.from(hashPassword(text, salt)), Buffer.from(hash));
}
