import { DestroyRef, inject, signal } from '@angular/core';
import { Loading } from './loading.service';
import { Outdated, RequestFailed, Undecided } from './request-failed';
import { soon } from './second-tap';
import { StatusMessages } from './status-messages';
import { Writing } from './writing.service';

export interface UnderWay {
  /** Something is under way: shown by the button, `[disabled]="sending()"`. */
  (): boolean;
  /** Runs the task, unless another one is under way. Undefined when it didn't run, or when its request failed, which has been said. */
  run<T>(task: () => Promise<T>): Promise<T | undefined>;
}

/**
 * One thing at a time: a second tap does nothing until the first is answered. With `cover` the overlay covers the app meanwhile.
 * With `each` every run is about something else, such as one of many requests: what has failed of another stays told.
 */
export function underWay({ cover = false, goesOut = false, each = false } = {}): UnderWay {
  const loading = inject(Loading);
  const statusBar = inject(StatusMessages);
  const busy = signal(false);
  let failed: RequestFailed | undefined;
  // The message about a text that waits for a decision goes with its screen.
  inject(DestroyRef).onDestroy(() => {
    if (failed instanceof Undecided) statusBar.forgive(failed.task);
  });
  // What takes several requests: a log-out that would stop it half-way asks first.
  const writing = goesOut ? inject(Writing) : null;
  const run = async <T>(task: () => Promise<T>): Promise<T | undefined> => {
    if (busy()) return undefined;
    busy.set(true);
    // With another try, perhaps in other words, the message about the failed one has been read.
    if (failed && !each) statusBar.forgive(failed.task);
    try {
      const done = cover ? loading.during(task) : task();
      return await (writing?.goesOut(done) ?? done);
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error;
      failed = error;
      if (error instanceof Undecided) statusBar.showBothVersions(error.task);
      // Somebody else has changed what is on show: a second tap still means what stood there before.
      if (error instanceof Outdated) await new Promise((passed) => setTimeout(passed, soon));
      return undefined;
    } finally {
      busy.set(false);
    }
  };
  return Object.assign(() => busy(), { run });
}
