import type { Dayjs } from 'dayjs';
import { isoDate, readDate } from '../../core/dates';
import type { SubstituteRecord } from '../../records/doctor-details';

/** A substitute as he is typed in; days are "YYYY-MM-DD". */
export interface NewSubstitute {
  nom: string;
  nom_ar: string;
  date_deb: string;
  date_fin: string;
}

/** Whether two entries are the same substitute: they have no id, and a server may write their days in its own way. */
export function isSame(one: SubstituteRecord, other: SubstituteRecord): boolean {
  const key = ({ name, start_date, end_date }: SubstituteRecord) => [name, isoDate(start_date), isoDate(end_date)].join();
  return key(one) === key(other);
}

export const missing = 'Champs obligatoires';
export const past = 'Date antérieure à la date du jour';
export const turned = 'La date de début ne doit pas dépasser la date de fin';

/** What is wrong with a substitute; nothing if he can be added. Both days count, and may be the same. */
export function errorOf({ nom, nom_ar, date_deb, date_fin }: NewSubstitute, today: Dayjs): string {
  const [start, end] = [readDate(date_deb), readDate(date_fin)];
  if (!nom || !nom_ar || !start || !end) return missing;
  if (start.isBefore(today, 'day')) return past;
  return start.isAfter(end, 'day') ? turned : '';
}
