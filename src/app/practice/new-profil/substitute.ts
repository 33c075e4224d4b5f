import type { Dayjs } from 'dayjs';
import { readDate } from '../../core/dates';

/** A substitute as he is typed in; days are "YYYY-MM-DD". */
export interface NewSubstitute {
  nom: string;
  nom_ar: string;
  date_deb: string;
  date_fin: string;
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
