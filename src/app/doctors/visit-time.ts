import { dateAtTime, slashDate } from '../core/dates';

/** A doctor who receives by queue gives a day without an hour. A teleconsultation has its hour all the same. */
export const byQueue = (doctor: { no_app_time?: unknown } | null | undefined, telemed: unknown): boolean =>
  Number(doctor?.no_app_time) === 1 && Number(telemed ?? 0) !== 1;

/** The time in an appointment's "YYYY-MM-DD HH:mm"; null for a doctor who receives by queue, whose appointments name a day only. */
export function visitTime(dateTime: string | null | undefined): string | null {
  const time = dateTime?.split(' ')[1]?.slice(0, 5);
  return !time || time === '00:00' ? null : time;
}

/** "23/12/2026 à 09:05", or the day alone where there is no time. A translated sentence has its own way to write them. */
export function visitDate(dateTime: string | null | undefined, write = dateAtTime): string {
  return (visitTime(dateTime) ? write : slashDate)(dateTime);
}
