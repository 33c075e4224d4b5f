import { isoDate, readDate, shortDate } from '../core/dates';
import { grouped } from '../core/lists';
import type { TeleconsultRecord } from '../records/teleconsult';
import { isClosed, isSettled } from '../teleconsultation/waiting-time';

/** One day of the doctor's teleconsultations. */
export interface TeleconsultDayGroup {
  /** "2026-12-23" */
  day: string;
  /** "mer. 23 déc. 2026", in the words of the app's language. */
  date: string;
  is_today: boolean;
  data: readonly TeleconsultRecord[];
}

/** Teleconsultations under their days, the nearest day first; within a day as the server lists them. */
export function byDay(records: readonly TeleconsultRecord[], today: string): TeleconsultDayGroup[] {
  const dated = records.filter(({ datetime }) => readDate(datetime));
  return [...grouped(dated, ({ datetime }) => isoDate(datetime))]
    .map(([day, data]) => ({ day, date: shortDate(day), is_today: day === today, data }))
    .sort((one, other) => one.day.localeCompare(other.day));
}

export const isRequest = ({ status }: TeleconsultRecord): boolean => status === 'pending';

/** Settled teleconsultations: today's, those to come, and those that are over: their day has passed, or the doctor has closed them. */
export function aroundToday(records: readonly TeleconsultRecord[], today: string) {
  const isOver = (record: TeleconsultRecord) => isClosed(record) || isoDate(record.datetime) < today;
  const settled = records.filter((record) => isSettled(record) && !isRequest(record));
  const days = byDay(
    settled.filter((record) => !isOver(record)),
    today,
  );
  return {
    affected: byDay(settled.filter(isOver), today).reverse(),
    to_day: days.filter(({ is_today }) => is_today),
    rdv: days.filter(({ day }) => day > today),
  };
}
