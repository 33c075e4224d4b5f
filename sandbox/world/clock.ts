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

/** So many days and minutes before now. */
export const ago = (days: number, minutes = 0): Date => new Date(Date.now() - days * DAY - minutes * MINUTE);

export function minutesOfDay(date: Date): number {
  const { hour, minute } = wall(date);
  return hour * 60 + minute;
}

export const sameDay = (one: Date, other: Date): boolean => dayStart(one).getTime() === dayStart(other).getTime();

/** A Tuesday at nine, far from the ends of the month and the year: here begins every test, whenever it runs. */
const TESTS_BEGIN = instant(2026, 5, 12, 9);

/**
 * Moves what `Date` calls now, in this process or in the browser page that runs it. Timers are left alone.
 * A page gets this function as text, so nothing outside it may be used.
 */
export function moveClock(by: number): void {
  const here = globalThis as unknown as { Date: DateConstructor; realDate?: DateConstructor };
  const real = (here.realDate ??= here.Date);
  const now = (): number => real.now() + by;
  here.Date = new Proxy(real, {
    apply: () => new real(now()).toString(),
    construct: (_, given: unknown[], target) => Reflect.construct(real, given.length ? given : [now()], target) as object,
    get: (_, name) => (name === 'now' ? now : (Reflect.get(real, name) as unknown)),
  });
}

/** Sets this process's clock to the moment at which tests begin; it runs on from there. Gives by how much it was moved, for a browser. */
export function startTestClock(): number {
  const by = Math.round(TESTS_BEGIN.getTime() - performance.timeOrigin - performance.now());
  moveClock(by);
  return by;
}
