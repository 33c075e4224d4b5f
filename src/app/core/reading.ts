import { signal } from '@angular/core';
import { Latest } from './latest';

/**
 * What a screen reads from the server. The value stays while it is read again, also when that fails. Answers of earlier tries, or for a
 * screen that was left, count no more.
 */
export class Reading<T> {
  /** Undefined before the first answer. */
  readonly value = signal<T | undefined>(undefined);
  readonly busy = signal(false);
  /** The latest try failed. */
  readonly failed = signal(false);
  readonly #latest = new Latest();

  /** Gives the new value to whoever goes on with it, and nothing when there is none to go on with. An answer without a value has failed. */
  async read(answer: Promise<T | undefined>): Promise<T | undefined> {
    const latest = this.#latest.start();
    this.busy.set(true);
    this.failed.set(false);
    const value = await answer.catch(() => undefined);
    if (!latest()) return undefined;
    this.busy.set(false);
    this.failed.set(value === undefined);
    if (value !== undefined) this.value.set(value);
    return value;
  }

  /** Whatever is still on its way counts no more. */
  drop(): void {
    this.#latest.drop();
    this.busy.set(false);
  }
}
