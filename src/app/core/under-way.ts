import { inject, signal } from '@angular/core';
import { Loading } from './loading.service';
import { RequestFailed } from './request-failed';
import { Writing } from './writing.service';

export interface UnderWay {
  /** Something is under way: shown by the button, `[disabled]="sending()"`. */
  (): boolean;
  /** Runs the task, unless another one is under way. Undefined when it didn't run, or when its request failed, which has been said. */
  run<T>(task: () => Promise<T>): Promise<T | undefined>;
}

/** One thing at a time: a second tap does nothing until the first is answered. With `cover` the overlay covers the app meanwhile. */
export function underWay({ cover = false, goesOut = false } = {}): UnderWay {
  const loading = inject(Loading);
  const busy = signal(false);
  // What takes several requests: a log-out that would stop it half-way asks first.
  const writing = goesOut ? inject(Writing) : null;
  const run = async <T>(task: () => Promise<T>): Promise<T | undefined> => {
    if (busy()) return undefined;
    busy.set(true);
    try {
      const done = cover ? loading.during(task) : task();
      return await (writing?.goesOut(done) ?? done);
    } catch (error) {
      if (error instanceof RequestFailed) return undefined;
      throw error;
    } finally {
      busy.set(false);
    }
  };
  return Object.assign(() => busy(), { run });
}
