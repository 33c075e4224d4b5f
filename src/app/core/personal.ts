import { linkedSignal, signal, untracked, type WritableSignal } from '@angular/core';

/** One person's time in the app; each log-out begins another. A visitor who signs in goes on with what he has. */
const stay = signal({});

/** A session ends: all personal values begin anew. */
export function endStay(): void {
  stay.set({});
}

/** Whether the same person is still here, for what takes its time. An answer of `Requests` never comes for somebody who has left. */
export function stillHere(): () => boolean {
  const begun = untracked(stay);
  return () => untracked(stay) === begun;
}

/** A value that belongs to the person who is signed in, in a service that outlives the session: with each log-out it becomes what `begin` gives. */
export function personal<T>(begin: () => T): WritableSignal<T> {
  return linkedSignal({ source: stay, computation: () => untracked(begin) });
}
