import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge, type Observable, tap } from 'rxjs';
import { Connectivity } from '../device/network';

/** Tells when the person comes back to the app, or the phone to the network: what is on show may be old by now. Ends with whoever asks. */
export function comesBack(): Observable<unknown> {
  const online = inject(Connectivity).changes.pipe(filter((connected) => connected));
  // Without a network nothing new can be had: it tells by itself when it is back.
  const visible = fromEvent(document, 'visibilitychange').pipe(filter(() => navigator.onLine));
  return merge(online, visible).pipe(
    filter(() => !document.hidden),
    takeUntilDestroyed(),
  );
}

/** Tells of somebody's return at most once an hour, for readings that cost something: distances by road, or a counted view of a doctor's profile. */
export function comesBackLater(): Observable<unknown> {
  let last = Date.now();
  return comesBack().pipe(
    filter(() => Date.now() - last >= 3_600_000),
    tap(() => (last = Date.now())),
  );
}
