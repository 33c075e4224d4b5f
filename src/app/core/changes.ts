import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, interval, merge, type Observable } from 'rxjs';
import { Pushes } from '../device/pushes';
import { comesBack } from './comes-back';

/** Tells each minute that the app is open, and whenever the person or the network comes back. Ends with whoever asks. */
export function fromTimeToTime(): Observable<unknown> {
  const minutes = interval(60_000).pipe(filter(() => !document.hidden));
  return merge(minutes, comesBack()).pipe(takeUntilDestroyed());
}

/**
 * Tells when to look again at what the other side may have changed: a push says so, but doesn't reach everybody whom it concerns.
 * So it is time each minute too, and whenever the person or the network comes back. Ends with whoever asks.
 */
export function changes(push: '/agenda' | '/user-agenda'): Observable<unknown> {
  return merge(inject(Pushes).of(push), fromTimeToTime()).pipe(takeUntilDestroyed());
}
