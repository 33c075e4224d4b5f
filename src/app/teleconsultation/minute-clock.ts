import { computed, inject, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Dayjs } from 'dayjs';
import { interval, merge } from 'rxjs';
import { comesBack } from '../core/comes-back';
import { practiceTime } from '../core/dates';
import { DoctorAccount } from '../core/doctor-account.service';

/** The time in a practice's country, by default that of the doctor who is signed in: anew each minute, and when a phone wakes up. */
export function minuteClock(country?: () => string | null | undefined): Signal<Dayjs> {
  const [account, now] = [inject(DoctorAccount), signal(new Date())];
  merge(interval(60_000), comesBack())
    .pipe(takeUntilDestroyed())
    .subscribe(() => now.set(new Date()));
  return computed(() => practiceTime(country ? country() : account.medecinData()?.pays_doc, now()));
}
