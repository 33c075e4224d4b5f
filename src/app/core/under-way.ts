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

/** Lets a person see what somebody else has changed: a second tap still means what stood there before. */
async function show(change: Outdated, statusBar: StatusMessages, undecided: string): Promise<void> {
  const isText = change instanceof Undecided;
  if (isText) statusBar.showBothVersions(undecided);
  await new Promise((passed) => setTimeout(passed, soon));
  const field = isText && [...document.querySelectorAll('textarea')].find(({ value }) => change.isIn(value));
  if (!field) return;
  field.focus({ preventScroll: true });
  field.scrollIntoView({ block: 'center', behavior: 'smooth' });
}

/** One thing at a time: a second tap does nothing until the first is answered. With `cover` the overlay covers the app meanwhile. */
export function underWay({ cover = false, goesOut = false } = {}): UnderWay {
  const loading = inject(Loading);
  const statusBar = inject(StatusMessages);
  const busy = signal(false);
  // The message about a text that waits for a decision goes with its screen.
  const undecided = `both versions ${Math.random()}`;
  inject(DestroyRef).onDestroy(() => statusBar.forgive(undecided));
  // What takes several requests: a log-out that would stop it half-way asks first.
  const writing = goesOut ? inject(Writing) : null;
  const run = async <T>(task: () => Promise<T>): Promise<T | undefined> => {
    if (busy()) return undefined;
    busy.set(true);
    statusBar.forgive(undecided);
    try {
      const done = cover ? loading.during(task) : task();
      return await (writing?.goesOut(done) ?? done);
    } catch (error) {
      if (error instanceof Outdated) await show(error, statusBar, undecided);
      if (error instanceof RequestFailed) return undefined;
      throw error;
    } finally {
      busy.set(false);
    }
  };
  return Object.assign(() => busy(), { run });
}
