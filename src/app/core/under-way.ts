import { inject, signal } from '@angular/core';
import { Loading } from './loading.service';
import { Outdated, RequestFailed, Undecided } from './request-failed';
import { soon } from './second-tap';
import { StatusMessages } from './status-messages';

export interface UnderWay {
  /** Something is under way: shown by the button, `[disabled]="sending()"`. */
  (): boolean;
  /** Runs the task, unless another one is under way. Undefined when it didn't run, or when its request failed, which has been said. */
  run<T>(task: () => Promise<T>): Promise<T | undefined>;
}

/** Names the message about a text that waits for a decision. */
const undecided = 'both versions';

/** One thing at a time: a second tap does nothing until the first is answered. With `cover` the overlay covers the app meanwhile. */
export function underWay({ cover = false } = {}): UnderWay {
  const loading = inject(Loading);
  const statusBar = inject(StatusMessages);
  const busy = signal(false);
  const run = async <T>(task: () => Promise<T>): Promise<T | undefined> => {
    if (busy()) return undefined;
    busy.set(true);
    statusBar.forgive(undecided);
    try {
      return await (cover ? loading.during(task) : task());
    } catch (error) {
      if (error instanceof Undecided) statusBar.showBothVersions(undecided);
      // A second tap still means what stood there before.
      if (error instanceof Outdated) await new Promise((passed) => setTimeout(passed, soon));
      if (error instanceof Undecided)
        [...document.querySelectorAll('textarea')]
          .find(({ value }) => error.isIn(value))
          ?.scrollIntoView({ block: 'center', behavior: 'smooth' });
      if (error instanceof RequestFailed) return undefined;
      throw error;
    } finally {
      busy.set(false);
    }
  };
  return Object.assign(() => busy(), { run });
}
