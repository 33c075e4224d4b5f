import { computed, inject, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Dayjs } from 'dayjs';
import { interval, merge } from 'rxjs';
import { comesBack } from '../core/comes-back';
import { practiceTime } from '../core/dates';
import { DoctorAccount } from '../core/doctor-account.service';

/** What the clock of the practice in this country shows, anew every minute as long as the screen is there, and at once on a phone that has slept; by itself that of the doctor who is signed in. */
export function minuteClock(country?: () => string | null | undefined): Signal<Dayjs> {
  const [account, now] = [inject(DoctorAccount), signal(new Date())];
  merge(interval(60_000), comesBack())
    .pipe(takeUntilDestroyed())
    .subscribe(() => now.set(new Date()));
  return computed(() => practiceTime(country ? country() : account.medecinData()?.pays_doc, now()));
}
