import { readDate } from '../core/dates';
import { typedDecimal } from '../core/letters';
import type { Amount, BalanceRecord, TransferRecord } from '../records/wallet';

/** The amount, the statement, its signed copy, the wait, and how it ended. */
export type Step = 0 | 1 | 2 | 3 | 4;
export const steps = ['Demande', 'Note débours', 'Document signé', 'Vérification'] as const;

export const isOpen = ({ status }: TransferRecord) => status === 'PENDING' || status === 'PROGRESS';

/** The step at which a doctor goes on with a payout, or begins a new one. */
export function firstStep(payout: TransferRecord | null): Step {
  if (!payout) return 0;
  if (!isOpen(payout)) return 4;
  return payout.upload ? 3 : 2;
}

export interface Mark {
  look: 'current' | 'passed' | 'coming' | 'refused';
  checked: boolean;
}

/** How each point above the steps looks. The last one tells how it ended. */
export function marks(at: Step, status?: string): Mark[] {
  return steps.map((_, step) => {
    const look = at === step ? 'current' : at < step ? 'coming' : 'passed';
    if (step < 3 || at < 4) return { look, checked: look === 'passed' };
    return { look: status === 'FAIL' ? 'refused' : look, checked: status === 'DONE' };
  });
}

const asked = ({ date_time }: TransferRecord) => readDate(date_time)?.valueOf() ?? 0;
export const newestFirst = (payouts: readonly TransferRecord[]) => [...payouts].sort((one, other) => asked(other) - asked(one));

/** The oldest payout that isn't paid: beside it no other can be asked for. */
export function inCourse(payouts: readonly TransferRecord[]): TransferRecord | null {
  return newestFirst(payouts.filter((payout) => isOpen(payout) || payout.status === 'FAIL')).at(-1) ?? null;
}

export const least = 50;
const fee = 7;
const freeFrom = 500;

export const dinars = (amount: number): string => amount.toFixed(3);

/** What reaches the bank of an amount, and what goes off before. */
export function preview(amount: number, rate: Amount): { withheld: number; fraisBanq: number; mntBrut: number } {
  const withheld = amount * Number(rate) * 0.01;
  const fraisBanq = amount < freeFrom ? fee : 0;
  return { withheld, fraisBanq, mntBrut: amount - withheld - fraisBanq };
}

/** What the doctor typed, also with its unit as in the examples; 0 for what is no number. */
export function readAmount(typed: string): number {
  const amount = typedDecimal(typed.replace(/(minutes?|min|tnd|€)\s*$/i, ''));
  return Number.isFinite(amount) ? amount : 0;
}

export function check(amount: number, { sold }: Pick<BalanceRecord, 'sold'>) {
  return { missing: amount === 0, tooLittle: amount < least, tooMuch: amount > sold, valid: amount >= least && amount <= sold };
}

export function netOf({ amount, transfer_fees, amount_rs }: TransferRecord): string {
  return dinars(Number(amount) - Number(transfer_fees) - Number(amount_rs));
}
