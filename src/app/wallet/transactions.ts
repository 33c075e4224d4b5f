import type { TransactionRecord } from '../records/wallet';

type Rdv = Pick<TransactionRecord, 'rdv'>;

export const inEuros = ({ rdv }: Rdv): boolean => String(rdv.currency) === '978';

/** What these payments come to, to the millime: a sum of fractions would end in a long tail. */
export function total(payments: readonly Rdv[]): number {
  return payments.reduce((sum, { rdv }) => sum + Math.round((Number(rdv.price) || 0) * 1000), 0) / 1000;
}
