/** Ends what shows for a while. Begun anew, it forgets the former end: a newer message keeps its whole time. */
export class Countdown {
  #timer: ReturnType<typeof setTimeout> | undefined;

  start(time: number, end: () => void): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(end, time);
  }
}
