import { isValidIBAN } from 'ibantools';

/** Every Tunisian account number begins with this; doctors know the 20 digits after it. */
const tunisia = 'TN59';

/** A stored account as the doctor knows it. */
export function accountDigits(stored: string | null | undefined): string {
  if (!stored || stored === 'null') return '';
  return stored.startsWith(tunisia) ? stored.slice(tunisia.length) : stored;
}

/** Whether money can reach the account: 20 digits, or the whole number of a foreign one. */
export function checkRIB(typed: string): boolean {
  return isValidIBAN(/^[a-z]/i.test(typed) ? typed : tunisia + typed);
}
