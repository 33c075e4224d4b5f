type Fee = string | number | null | undefined;

/** Servers also write none as "" or "0". */
export const isFee = (fee: Fee): fee is string | number => Number(fee ?? 0) !== 0;

/**
 * How a teleconsultation is paid: 0 owed, 1 settled, 2 free. One that was booked before its doctor had set a fee is free: there is nothing to pay.
 * A fee that the record leaves out isn't known.
 */
export function payedOf<T>(payed: T, ...fees: readonly Fee[]): T | 2 {
  const known = fees.filter((fee) => fee !== undefined);
  return payed != null && Number(payed) === 0 && known.length && !known.some(isFee) ? 2 : payed;
}
