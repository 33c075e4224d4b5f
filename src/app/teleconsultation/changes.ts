import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, interval, merge, type Observable } from 'rxjs';
import { Pushes } from '../device/pushes';

/**
 * Tells when to look again at what the other side may have changed: a push says so, but doesn't reach everybody whom it concerns.
 * So it is time each minute too, and whenever the person comes back to the app. Ends with whoever asks.
 */
export function changes(push: '/agenda' | '/user-agenda'): Observable<unknown> {
  const unasked = merge(interval(60_000), fromEvent(document, 'visibilitychange')).pipe(filter(() => !document.hidden));
  return merge(inject(Pushes).of(push), unasked).pipe(takeUntilDestroyed());
}
