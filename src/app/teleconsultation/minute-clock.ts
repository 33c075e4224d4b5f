import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { Dayjs } from 'dayjs';
import { practiceTime } from '../core/dates';

/** What the practice's clock shows, anew every minute as long as the screen is there. */
export function minuteClock(): Signal<Dayjs> {
  const now = signal(practiceTime());
  const ticking = setInterval(() => now.set(practiceTime()), 60_000);
  inject(DestroyRef).onDestroy(() => clearInterval(ticking));
  return now.asReadonly();
}
