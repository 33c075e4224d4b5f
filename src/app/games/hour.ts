import { DestroyRef, inject, Signal, signal } from '@angular/core';
import dayjs from 'dayjs';

const two = (number: number): string => String(number).padStart(2, '0');

/** Minutes and seconds until the tokens come back, at the last second of the hour. */
export function untilRefill(now: Date): string {
  const left = Math.floor((dayjs(now).minute(59).second(59).millisecond(0).valueOf() - now.getTime()) / 1000);
  // The last second itself shows the whole hour that follows.
  const seconds = (left + 3600) % 3600;
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`;
}

/** The countdown of a screen, which shows `first` until its first tick and ends with it. */
export function refillCountdown(first: string): Signal<string> {
  const shown = signal(first);
  const timer = setInterval(() => shown.set(untilRefill(new Date())), 1000);
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
  return shown;
}

/** The hour for which tokens are given; kept as the day and the hour of the clock. */
export interface PurseHour {
  hour: string;
  date: string;
}

/** Whether a purse holds the tokens of this hour. One that was kept without its day is taken as today's. */
export function ofThisHour({ hour, date }: Partial<PurseHour>): boolean {
  const now = purseHour();
  return hour === now.hour && (date ?? now.date) === now.date;
}

export function purseHour(now = new Date()): PurseHour {
  const time = dayjs(now);
  return { hour: time.format('HH'), date: time.format('YYYY-MM-DD') };
}
