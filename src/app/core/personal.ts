import { linkedSignal, signal, untracked, type WritableSignal } from '@angular/core';

/** One person's time in the app; each log-out begins another. A visitor who signs in goes on with what he has. */
const stay = signal({});

/** Somebody leaves, and all that was his begins anew. */
export function endStay(): void {
  stay.set({});
}

/** Whether the same person is still here, for what takes its time. An answer of `Requests` never comes for somebody who has left. */
export function stillHere(): () => boolean {
  const begun = untracked(stay);
  return () => untracked(stay) === begun;
}

/** What belongs to whoever is here, in services that outlive him: by itself it is what `begin` gives when another comes. */
export function personal<T>(begin: () => T): WritableSignal<T> {
  return linkedSignal({ source: stay, computation: () => untracked(begin) });
}
