import type { CalendarMode, CalendarRange } from './calendar';

/** Midnight of the day that lies so many days later: by the calendar, as a day may have 23 or 25 hours. */
export const dayAfter = (date: Date, days = 1) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
const midnight = (date: Date) => dayAfter(date, 0);
const monday = (date: Date) => dayAfter(date, -((date.getDay() + 6) % 7));

export const sameDay = (one: Date, other: Date) => midnight(one).getTime() === midnight(other).getTime();

/** The first day of the month, week or day in which a date lies, or so many of them later. */
export function periodOf(mode: CalendarMode, date: Date, later = 0): Date {
  if (mode === 'month') return new Date(date.getFullYear(), date.getMonth() + later, 1);
  return mode === 'week' ? dayAfter(monday(date), 7 * later) : dayAfter(date, later);
}

/** How many months, weeks or days one date lies after another. */
export function periodsBetween(mode: CalendarMode, from: Date, to: Date): number {
  if (mode === 'month') return (to.getFullYear() - from.getFullYear()) * 12 + to.getMonth() - from.getMonth();
  const days = (periodOf(mode, to).getTime() - periodOf(mode, from).getTime()) / 86_400_000;
  return Math.round(mode === 'week' ? days / 7 : days);
}

/** All days that a view shows: a month's whole weeks, seven days, or one. */
export function daysShown(mode: CalendarMode, date: Date): Date[] {
  if (mode === 'day') return [midnight(date)];
  const first = monday(periodOf(mode, date));
  const weeks = mode === 'week' ? 1 : periodsBetween('week', first, dayAfter(periodOf('month', date, 1), -1)) + 1;
  return Array.from({ length: weeks * 7 }, (_, index) => dayAfter(first, index));
}

export function rangeShown(mode: CalendarMode, date: Date): CalendarRange {
  const days = daysShown(mode, date);
  return { startTime: days[0] as Date, endTime: dayAfter(days[days.length - 1] as Date) };
}

export const dayKey = (date: Date) => (date.getFullYear() * 12 + date.getMonth()) * 31 + date.getDate();

/** Things by the day on which they begin: made once for each list, so that no cell searches thousands. */
export function indexByDay<T>(items: readonly T[], startOf: (item: T) => Date): ReadonlyMap<number, readonly T[]> {
  const days = new Map<number, T[]>();
  for (const item of items) {
    const key = dayKey(startOf(item));
    const others = days.get(key);
    if (others) others.push(item);
    else days.set(key, [item]);
  }
  return days;
}
