import { computed, DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { Dayjs } from 'dayjs';
import { practiceTime } from '../core/dates';
import { DoctorAccount } from '../core/doctor-account.service';

/** What the clock of the practice in this country shows, anew every minute as long as the screen is there; by itself that of the doctor who is signed in. */
export function minuteClock(country?: () => string | null | undefined): Signal<Dayjs> {
  const [account, now] = [inject(DoctorAccount), signal(new Date())];
  const ticking = setInterval(() => now.set(new Date()), 60_000);
  inject(DestroyRef).onDestroy(() => clearInterval(ticking));
  return computed(() => practiceTime(country ? country() : account.medecinData()?.pays_doc, now()));
}
