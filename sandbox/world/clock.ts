/**
 * The platform lives by the wall clock of Tunis, whatever the machine's zone.
 * Tunisia keeps UTC+1 all year, so a wall time is an instant moved by one hour.
 */
const OFFSET = 3_600_000;
export const MINUTE = 60_000;
export const DAY = 86_400_000;

export interface Wall {
  year: number;
  month: number;
  day: number;
  hour: number;
  minute: number;
  second: number;
  /** 1 is Monday, 7 is Sunday. */
  weekday: number;
}

export function wall(date: Date): Wall {
  const shifted = new Date(date.getTime() + OFFSET);
  return {
    year: shifted.getUTCFullYear(),
    month: shifted.getUTCMonth() + 1,
    day: shifted.getUTCDate(),
    hour: shifted.getUTCHours(),
    minute: shifted.getUTCMinutes(),
    second: shifted.getUTCSeconds(),
    weekday: shifted.getUTCDay() || 7,
  };
}

export function instant(year: number, month: number, day: number, hour = 0, minute = 0, second = 0): Date {
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second) - OFFSET);
}

/** Midnight of the day on which `date` falls, moved by whole days. */
export function dayStart(date: Date, days = 0): Date {
  const { year, month, day } = wall(date);
  return instant(year, month, day + days);
}

/** `date`'s day at another time; 1440 minutes are the end of that day. */
export function atMinutes(date: Date, minutes: number): Date {
  return new Date(dayStart(date).getTime() + minutes * MINUTE);
}

export function minutesOfDay(date: Date): number {
  const { hour, minute } = wall(date);
  return hour * 60 + minute;
}

export const sameDay = (one: Date, other: Date): boolean => dayStart(one).getTime() === dayStart(other).getTime();
