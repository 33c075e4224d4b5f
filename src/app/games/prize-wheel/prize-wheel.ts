import { randomNumber } from '../random-number';
import { backOut, endRotation, landingSegment, WheelDefinition } from './wheel';

export interface WheelResult {
  win: boolean;
  /** The text of the segment; a prize's is its number. */
  msg: string;
  /** Landings before this one. */
  spinCount: number;
}

/** Who draws the wheel and hears of it. */
export interface WheelHost {
  /** In each frame in which it moves. */
  turn(rotation: number): void;
  /** A boundary has passed the pin: 1 when the wheel turns counterclockwise. */
  flick(direction: 1 | -1): void;
  onResult(result: WheelResult): void;
  /** It was thrown too weakly to count. */
  onError(message: string): void;
  onGameEnd(): void;
}

/** At most this many degrees in a second are no throw. */
const weakThrow = 0.5;
const throwTime = 6;

/** A prize wheel's movement: one accumulated angle, thrown by `start` or by a finger. */
export class PrizeWheel {
  private readonly count: number;
  private readonly step: number;
  private readonly limit: number;
  private rotation = 0;
  private turns = 2;
  private spinCount = 0;
  private pin = 0;
  private frame = 0;
  /** It is dragged no further clockwise than this. */
  private bound = 0;
  private drag: { angle: number; time: number; speed: number } | null = null;

  /** `quick` shortens a throw for those who want little movement. */
  constructor(
    private readonly definition: WheelDefinition,
    private readonly host: WheelHost,
    private readonly quick = false,
  ) {
    const { segmentValuesArray, spinDestinationArray: fixed, numSpins } = definition;
    this.count = segmentValuesArray.length;
    this.step = 360 / this.count;
    this.limit = fixed.length || (numSpins === -1 ? Infinity : numSpins);
  }

  /** Turning, or held. */
  get moving(): boolean {
    return !!this.frame || !!this.drag;
  }

  /** Throws the wheel; nothing happens while it moves. */
  start(): void {
    if (this.moving) return;
    // One number more than there are segments: the first one comes up twice as often.
    this.throwTo(this.fixedEnd() ?? endRotation(randomNumber(0, this.count), this.step, this.turns), throwTime, () => this.land());
    this.turns += 2;
  }

  /** Ends it where it is: nothing more is heard of it. */
  stop(): void {
    cancelAnimationFrame(this.frame);
    this.frame = 0;
    this.drag = null;
  }

  /** A finger takes hold of it, at this angle around the centre. */
  hold(angle: number, time: number): boolean {
    if (this.definition.clickToSpin || this.moving || this.spinCount >= this.limit) return false;
    this.drag = { angle, time, speed: 0 };
    return true;
  }

  pull(angle: number, time: number): void {
    if (!this.drag) return;
    // The shorter way round.
    const moved = ((angle - this.drag.angle + 540) % 360) - 180;
    const before = this.rotation;
    this.turnTo(Math.min(this.rotation + moved, this.bound));
    const passed = time - this.drag.time;
    const speed = passed > 0 ? ((this.rotation - before) / passed) * 1000 : this.drag.speed;
    this.drag = { angle, time, speed };
  }

  release(time: number): void {
    if (!this.drag) return;
    const { speed, time: last } = this.drag;
    this.drag = null;
    const weak = -speed <= weakThrow || time - last > 100;
    const { minSpinDuration, invalidSpinText } = this.definition;
    const natural = this.rotation + (weak ? 0 : speed * (minSpinDuration / 3));
    const end = this.fixedEnd() ?? Math.min(Math.round(natural / this.step) * this.step, Math.floor(this.bound / this.step) * this.step);
    this.throwTo(end, weak ? 0.3 : minSpinDuration, () => {
      this.bound = this.rotation;
      if (weak && !this.definition.spinDestinationArray.length) this.host.onError(invalidSpinText);
      else this.land();
    });
  }

  /** The landing that the definition wants next; after the last they begin anew. */
  private fixedEnd(): number | undefined {
    const fixed = this.definition.spinDestinationArray;
    const place = fixed[this.spinCount % fixed.length];
    return place === undefined ? undefined : endRotation(place - 1, this.step, 2 * (this.spinCount + 1));
  }

  private throwTo(end: number, seconds: number, done: () => void): void {
    const from = this.rotation;
    let begun = 0;
    const time = this.quick ? 300 : seconds * 1000;
    const move = (now: number): void => {
      begun ||= now;
      const progress = Math.min((now - begun) / time, 1);
      this.turnTo(progress === 1 ? end : from + (end - from) * backOut(progress));
      this.frame = progress === 1 ? 0 : requestAnimationFrame(move);
      if (progress === 1) done();
    };
    this.frame = requestAnimationFrame(move);
  }

  private turnTo(rotation: number): void {
    this.rotation = rotation;
    const pin = Math.round(rotation / this.step);
    if (pin !== this.pin) this.host.flick(pin < this.pin ? 1 : -1);
    this.pin = pin;
    this.host.turn(rotation);
  }

  private land(): void {
    const segment = this.definition.segmentValuesArray[landingSegment(this.rotation, this.count)];
    if (segment) this.host.onResult({ win: segment.win, msg: segment.resultText, spinCount: this.spinCount });
    this.spinCount++;
    if (this.spinCount >= this.limit) this.host.onGameEnd();
  }
}
