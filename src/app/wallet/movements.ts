import { readDate } from '../core/dates';
import type { TransactionRecord, TransferRecord } from '../records/wallet';

/** A payment that came in, or a payout (`retail`) that went out. */
export type WalletMovement =
  (TransactionRecord & { retail?: undefined }) | { date_time_transaction: string; retail: TransferRecord; mnt: TransferRecord['amount'] };

const time = ({ date_time_transaction }: WalletMovement) => readDate(date_time_transaction)?.valueOf() ?? -Infinity;

/** Payments and payouts together, the newest first; those without a readable date come last. */
export function movementsOf(payments: readonly TransactionRecord[], paidOut: readonly TransferRecord[]): WalletMovement[] {
  const withdrawals = paidOut.map((retail) => ({ date_time_transaction: retail.transfer_datetime ?? '', retail, mnt: retail.amount }));
  return [...payments, ...withdrawals].sort((one, other) => (time(one) === time(other) ? 0 : time(other) - time(one)));
}

/** 1234.5 is written in two sizes: "1234" and "500". */
export function written(amount: number): [s1: string, s2: string] {
  const [s1 = '', s2 = ''] = amount.toFixed(3).split('.');
  return [s1, s2];
}
