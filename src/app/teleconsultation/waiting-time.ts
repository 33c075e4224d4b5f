import type { Dayjs } from 'dayjs';
import { readDate } from '../core/dates';
import type { TeleconsultRecord } from '../records/teleconsult';

/** So early that the day itself says more than thanks for waiting. */
export function isFarAhead(datetime: string, now: Dayjs): boolean {
  return (readDate(datetime)?.diff(now, 'hour') ?? 0) > 2;
}

/** The doctor has closed it: it won't begin any more. */
export const isClosed = ({ duree }: Pick<TeleconsultRecord, 'duree'>): boolean => duree != null;

/** The practice, or the patient elsewhere, has called it off. */
export const isCancelled = ({ status }: Pick<TeleconsultRecord, 'status'>): boolean => ['Annulé', 'Supprimé'].includes(status);
