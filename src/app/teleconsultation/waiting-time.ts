import type { Dayjs } from 'dayjs';
import { readDate } from '../core/dates';
import { payedOf } from '../doctors/fees';
import type { TeleconsultRecord } from '../records/teleconsult';

/** So early that the day itself says more than thanks for waiting. */
export function isFarAhead(datetime: string, now: Dayjs): boolean {
  return (readDate(datetime)?.diff(now, 'hour') ?? 0) > 2;
}

/** The teleconsultation has taken place, or the doctor has just closed it. The patient may come back all the same. */
export const isClosed = ({ duree, closed }: Pick<TeleconsultRecord, 'duree' | 'closed'>): boolean => closed || Number(duree) > 0;

/** The practice, or the patient elsewhere, has called it off. Each server has its own word for that; a strange one sends nobody out of the waiting room. */
export const isCancelled = ({ status }: Pick<TeleconsultRecord, 'status'>): boolean =>
  /^(annul|supprim|refus|cancel|delet|reject)/i.test(status ?? '');

type Paid = Partial<Pick<TeleconsultRecord, 'price_telemed' | 'price_telemed_euro'>> & { payed?: unknown };

/** The fee is still due. A visit has no `payed`: it is neither owed nor settled here. */
export const isOwed = ({ payed, price_telemed, price_telemed_euro }: Paid): boolean =>
  payed != null && Number(payedOf(payed, price_telemed, price_telemed_euro)) === 0;

/** It is paid, or free of charge. */
export const isSettled = (rdv: Paid): boolean => rdv.payed != null && !isOwed(rdv);
