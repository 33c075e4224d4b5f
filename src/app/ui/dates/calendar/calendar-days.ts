import { daysBetween, midnight, mondayOf, monthOf } from '../../../core/dates';
import { grouped } from '../../../core/lists';
import type { CalendarMode, CalendarRange } from './calendar';

/** The first day of the month, week or day in which a date lies, or so many of them later. */
export function periodOf(mode: CalendarMode, date: Date, later = 0): Date {
  if (mode === 'month') return monthOf(date, later);
  return mode === 'week' ? midnight(mondayOf(date), 7 * later) : midnight(date, later);
}

/** How many months, weeks or days one date lies after another. */
export function periodsBetween(mode: CalendarMode, from: Date, to: Date): number {
  if (mode === 'month') return (to.getFullYear() - from.getFullYear()) * 12 + to.getMonth() - from.getMonth();
  return mode === 'week' ? daysBetween(mondayOf(from), mondayOf(to)) / 7 : daysBetween(from, to);
}

/** All days that a view shows: a month's whole weeks, seven days, or one. */
export function daysShown(mode: CalendarMode, date: Date): Date[] {
  if (mode === 'day') return [midnight(date)];
  const first = mondayOf(periodOf(mode, date));
  const weeks = mode === 'week' ? 1 : periodsBetween('week', first, midnight(monthOf(date, 1), -1)) + 1;
  return Array.from({ length: weeks * 7 }, (_, index) => midnight(first, index));
}

export function rangeShown(mode: CalendarMode, date: Date): CalendarRange {
  const days = daysShown(mode, date);
  return { startTime: days[0] as Date, endTime: midnight(days[days.length - 1] as Date, 1) };
}

export const dayKey = (date: Date) => (date.getFullYear() * 12 + date.getMonth()) * 31 + date.getDate();

/** Things by the day on which they begin: made once for each list, so that no cell searches thousands. */
export function indexByDay<T>(items: readonly T[], startOf: (item: T) => Date): ReadonlyMap<number, readonly T[]> {
  return grouped(items, (item) => dayKey(startOf(item)));
}
