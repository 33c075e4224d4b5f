import { instant, wall } from './clock.ts';

/** Every date format of the platform's replies, and one reader for all that forms send. */

const two = (value: number): string => String(value).padStart(2, '0');

/** Writes the letters YYYY, MM, DD, HH, mm and ss of a pattern. */
function format(date: Date, pattern: string): string {
  const at = wall(date);
  const parts: Record<string, string> = {
    YYYY: String(at.year),
    MM: two(at.month),
    DD: two(at.day),
    HH: two(at.hour),
    mm: two(at.minute),
    ss: two(at.second),
  };
  return pattern.replace(/YYYY|MM|DD|HH|mm|ss/g, (letters) => parts[letters] ?? letters);
}

/** 2026-05-04 */
export const isoDay = (date: Date): string => format(date, 'YYYY-MM-DD');
/** 2026-05-04 09:30 */
export const dayTime = (date: Date): string => format(date, 'YYYY-MM-DD HH:mm');
/** 2026-05-04 09:30:00 */
export const dayTimeSeconds = (date: Date): string => format(date, 'YYYY-MM-DD HH:mm:ss');
/** 04/05/2026 */
export const slashDay = (date: Date): string => format(date, 'DD/MM/YYYY');
/** 04/05/2026 09:30 */
export const slashDayTime = (date: Date): string => format(date, 'DD/MM/YYYY HH:mm');
/** 04-05-2026 */
export const dashDay = (date: Date): string => format(date, 'DD-MM-YYYY');
/** 04-05-2026 09:30 */
export const dashDayTime = (date: Date): string => format(date, 'DD-MM-YYYY HH:mm');
/** 04-05-2026 09:30:00 */
export const dashDayTimeSeconds = (date: Date): string => format(date, 'DD-MM-YYYY HH:mm:ss');
/** 09:30 */
export const clockTime = (date: Date): string => format(date, 'HH:mm');
/** 2026-05 */
export const monthKey = (date: Date): string => format(date, 'YYYY-MM');

/** This month and those before it, newest first. */
export function lastMonths(count: number): string[] {
  const { year, month } = wall(new Date());
  return Array.from({ length: count }, (_, back) => monthKey(instant(year, month - back, 1)));
}

/**
 * Reads a wall time written with "-" or "/", day or year first, with or without a time.
 * Undefined for anything else, also for a day that no calendar has.
 */
export function readDate(text: string | undefined): Date | undefined {
  const match = /^\s*(\d{1,4})[-/](\d{1,2})[-/](\d{1,4})(?:[T\s]+(\d{1,2}):(\d{2})(?::(\d{2}))?)?/.exec(text ?? '');
  if (!match) return undefined;
  const [first = 0, month = 0, last = 0, hour = 0, minute = 0, second = 0] = match.slice(1).map((part) => Number(part ?? 0));
  const [year, day] = first > 31 ? [first, last] : [last, first];
  const date = instant(year, month, day, hour, minute, second);
  const back = wall(date);
  return year > 1000 && back.month === month && back.day === day && back.hour === hour && minute < 60 ? date : undefined;
}

/** Reads "09:30" as minutes of the day; "24:00" is 1440. */
export function readClock(text: string | undefined): number | undefined {
  const match = /^\s*(\d{1,2}):(\d{2})/.exec(text ?? '');
  if (!match) return undefined;
  const minutes = Number(match[1]) * 60 + Number(match[2]);
  return minutes <= 1440 && Number(match[2]) < 60 ? minutes : undefined;
}
