import { isValidIBAN } from 'ibantools';
import { latinDigits } from '../core/letters';

/** Every Tunisian account number begins with this; doctors know the 20 digits after it. */
const tunisia = 'TN59';

/** A stored account as the doctor knows it. */
export function accountDigits(stored: string | null | undefined): string {
  if (!stored || stored === 'null') return '';
  return stored.startsWith(tunisia) ? stored.slice(tunisia.length) : stored;
}

/** Banks print the number in groups. */
export const compact = (typed: string): string => latinDigits(typed).replace(/\s/g, '').toUpperCase();

/** Whether money can reach the account: 20 digits, or the whole number of a foreign one. */
export function checkRIB(typed: string): boolean {
  const account = compact(typed);
  return isValidIBAN(/^[A-Z]/.test(account) ? account : tunisia + account);
}

/** An account in the two ways in which it is typed: whole, and without its country's letters and check digits. */
export interface BankAccount {
  /** The last good account, to be saved; empty for none. */
  readonly iban: string;
  readonly typedIban: string;
  readonly rib: string;
}

const whole = (iban: string): BankAccount => ({ iban, typedIban: iban, rib: iban.slice(tunisia.length) });

/** The field that holds something else than the account that would be saved. */
export function mistyped({ iban, typedIban, rib }: BankAccount): 'IBAN' | 'RIB' | null {
  if (!['', tunisia, iban].includes(compact(typedIban))) return 'IBAN';
  return ['', iban.slice(tunisia.length)].includes(compact(rib)) ? null : 'RIB';
}

/** A mistyped account doesn't stop the rest of a save. */
export const savedWithout = (field: 'IBAN' | 'RIB'): string =>
  `Modification effectuée, sauf le compte bancaire. Merci de vérifier votre ${field}`;

export function openAccount(stored: string | null | undefined): BankAccount {
  if (!stored || stored === 'null') return { iban: '', typedIban: stored === '' ? '' : tunisia, rib: '' };
  return whole(/^\d/.test(stored) ? tunisia + stored : stored);
}

/** Once both fields are empty, no account is meant. */
const unlessEmptied = (account: BankAccount): BankAccount =>
  !compact(account.rib) && ['', tunisia].includes(compact(account.typedIban)) ? { ...account, iban: '' } : account;

/** Each field fills the other as soon as it holds a good account. */
export function typeIban(account: BankAccount, typedIban: string): BankAccount {
  const iban = compact(typedIban);
  return isValidIBAN(iban) ? { ...whole(iban), typedIban } : unlessEmptied({ ...account, typedIban });
}

export function typeRib(account: BankAccount, rib: string): BankAccount {
  const iban = tunisia + compact(rib);
  return isValidIBAN(iban) ? { ...whole(iban), rib } : unlessEmptied({ ...account, rib });
}
