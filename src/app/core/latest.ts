import { stillHere } from './personal';

/** Tells the answer of the latest question from those of earlier ones, of a screen that was left, or for somebody who has signed out. */
export class Latest {
  #turn = 0;

  /** Begins a new question; the function it returns says whether that is still the latest one. */
  start(): () => boolean {
    const turn = ++this.#turn;
    const here = stillHere();
    return () => turn === this.#turn && here();
  }

  /** Whatever is still on its way counts no more. */
  drop(): void {
    this.#turn++;
  }
}
