import dayjs, { Dayjs } from 'dayjs';

/** One day of the strip, with the clock time of the value that the strip was given. */
export interface CalendarDay {
  /** Of the month. */
  number: number;
  /** The short weekday in the current language. */
  name: string;
  date: Date;
  dayValue: Dayjs;
}

export type DayInput = CalendarDay | Dayjs | Date | number | string;

export function isCalendarDay(value: unknown): value is CalendarDay {
  const day = value as Partial<CalendarDay> | null | undefined;
  return !!(day?.date && day.number && day.name && day.dayValue);
}

export function compareCalendarDays(one: CalendarDay, other: CalendarDay): boolean {
  return one.dayValue.isSame(other.dayValue, 'day');
}

/** The day of a value, moved by whole calendar days. */
export function generateCalendarDay(value: DayInput, days = 0): CalendarDay {
  const dayValue = (isCalendarDay(value) ? value.dayValue : dayjs(value)).add(days, 'day');
  return { number: dayValue.date(), name: dayValue.format('ddd'), date: dayValue.toDate(), dayValue };
}

export function generateCalendarWeekly(value: DayInput, weeks = 0): CalendarDay {
  return generateCalendarDay(value, 7 * weeks);
}
