import { practiceTime, readDate } from '../../core/dates';

/** Whole years since a birth date; null for what is none. */
export function ageOf(birth: string | null | undefined, now = practiceTime()): number | null {
  const date = readDate(birth);
  const years = date ? now.diff(date, 'year') : -1;
  return years < 0 ? null : years;
}
