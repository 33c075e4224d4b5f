import { Service, signal } from '@angular/core';
import { firstValueFrom, merge, Subject, timer } from 'rxjs';

/** The phone has nothing to do for somebody who looks at it. One that is busy all the time gets no more than a second. */
const idle = () =>
  new Promise<void>((resolve) => {
    if ('requestIdleCallback' in window) requestIdleCallback(() => resolve(), { timeout: 1000 });
    else setTimeout(resolve);
  });

/** While the app starts, its first screen has the phone to itself: what nobody sees yet waits for it. */
@Service()
export class FirstDrawing {
  private readonly framed = signal(true);
  private readonly drawn = signal(true);
  /** The first screen stands, with a place for all that fills it: that may come now. */
  readonly isFramed = this.framed.asReadonly();
  /** The first screen is there, or nobody waits for one. */
  readonly isDone = this.drawn.asReadonly();
  done: Promise<void> = Promise.resolve();
  readonly arrived = new Subject<void>();

  /** After five seconds without a first screen the rest begins all the same. */
  begin(): void {
    for (const state of [this.framed, this.drawn]) state.set(false);
    this.done = firstValueFrom(merge(this.arrived, timer(5000))).then(async () => {
      this.framed.set(true);
      // What fills it is drawn before.
      await new Promise((resolve) => setTimeout(resolve));
      await idle();
      this.drawn.set(true);
    });
  }
}
