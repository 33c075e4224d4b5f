import { randomInt, randomUUID } from 'node:crypto';
import type { OneTimeCode } from './entities.ts';
import type { World } from './world.ts';

const LIFE = 15 * 60_000;
const TRIES = 5;

/** Makes a code, which replaces an older one for the same purpose and owner. The caller sends its digits out. */
export function makeCode(world: World, purpose: OneTimeCode['purpose'], owner: string): OneTimeCode {
  for (const old of world.codes.where((code) => code.purpose === purpose && code.owner === owner)) world.codes.remove(old);
  const length = purpose === 'booking' ? 4 : 5;
  return world.codes.add({
    purpose,
    owner,
    digits: String(randomInt(10 ** length)).padStart(length, '0'),
    ticket: randomUUID(),
    expires: new Date(Date.now() + LIFE),
    tries: 0,
    confirmed: false,
  });
}

/** Whether the digits are right; after too many wrong ones no digits are. */
export function isRight(code: OneTimeCode | undefined, digits: string): code is OneTimeCode {
  if (!code || code.expires.getTime() < Date.now() || code.tries >= TRIES) return false;
  if (code.digits === digits) return true;
  code.tries++;
  return false;
}

/** The 4 digits also fit a phone that reads text messages by itself. */
export const codeText = (code: OneTimeCode, appHash: string): string =>
  `${code.digits} est votre code de confirmation Vantu.${appHash ? `\n${appHash}` : ''}`;
