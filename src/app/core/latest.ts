/** Tells the answer of the latest question from those of earlier ones, or of a screen that was left. */
export class Latest {
  #turn = 0;

  /** Begins a new question; the function it returns says whether that is still the latest one. */
  start(): () => boolean {
    const turn = ++this.#turn;
    return () => turn === this.#turn;
  }

  /** Whatever is still on its way counts no more. */
  drop(): void {
    this.#turn++;
  }
}
