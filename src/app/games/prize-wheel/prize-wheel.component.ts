/*
 * Draws a prize wheel from its definition and connects it to the `PrizeWheel` that moves it.
 * Signals work out the drawing; after the first render the engine is made and from then on writes
 * its angle straight to the elements. Pointer events and `start()` go down to the engine, while
 * landings, refusals and the end of the game come back through its host object.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { Sounds } from '../../device/sounds';
import { PrizeWheel, WheelResult } from './prize-wheel';
import { fills, setUpError, wedge, WheelDefinition } from './wheel';

/** A prize wheel as its definition wants it, which turns by `start()` or by a finger and tells where it has stopped. */
@Component({
  selector: 'app-prize-wheel',
  templateUrl: './prize-wheel.component.html',
  styleUrl: './prize-wheel.component.css',
  host: { '[class.over]': 'over()' },
})
export class PrizeWheelComponent {
  private readonly sounds = inject(Sounds);
  readonly definition = input.required<WheelDefinition>();
  /** The folder of its pictures and sounds. */
  readonly url = input.required<string>();
  readonly landed = output<WheelResult>();

  /**
   * The elements that turn; they share one angle.
   */
  private readonly turning = viewChildren<ElementRef<SVGElement>>('turning');
  private readonly peg = viewChild<ElementRef<SVGElement>>('peg');
  protected readonly over = signal(false);
  /** What it has to say: bound as text, whoever wrote it. */
  protected readonly message = signal('');
  protected readonly error = computed(() => setUpError(this.definition()));
  /**
   * Stays null until the first render, and for good when the definition has an error then; `start`
   * and the finger do nothing in that case.
   */
  private wheel: PrizeWheel | null = null;

  /**
   * Segments are laid out clockwise from the pin: with 8 of them the step is 45, so index 3 is
   * turned by 135 and a boundary lies 22.5 degrees from a segment's middle. `origin` is the
   * wheel's centre as a share of the drawing, so it holds at any displayed size.
   */
  protected readonly drawn = computed(() => {
    const definition = this.definition();
    const { segmentValuesArray: values, colorArray, svgWidth, svgHeight, centerX: x, centerY: y, wheelSize } = definition;
    const step = 360 / values.length;
    const colors = fills(colorArray, values.length);
    return {
      ...definition,
      x,
      y,
      viewBox: `0 0 ${svgWidth} ${svgHeight}`,
      radius: wheelSize / 2,
      top: y - wheelSize / 2,
      origin: `${(x / svgWidth) * 100}% ${(y / svgHeight) * 100}%`,
      wedge: wedge(definition, step),
      boundary: `rotate(${step / 2} ${x} ${y})`,
      segments: values.map((value, index) => ({
        ...value,
        fill: colors[index],
        place: `rotate(${index * step} ${x} ${y})`,
        size: value.wheelImageSize ?? 0,
      })),
    };
  });

  constructor() {
    // Waits for the elements that `turn` writes to. The engine keeps the definition that it gets
    // here.
    afterNextRender(() => {
      if (this.error()) return;
      this.wheel = new PrizeWheel(
        this.definition(),
        {
          turn: (rotation) => {
            for (const { nativeElement } of this.turning()) nativeElement.style.transform = `rotate(${rotation}deg)`;
          },
          flick: (direction) => this.flick(direction),
          onResult: (result) => this.landed.emit(result),
          onError: (message) => this.message.set(message),
          onGameEnd: () => this.over.set(true),
        },
        matchMedia('(prefers-reduced-motion: reduce)').matches,
      );
    });
    // Cancels the pending frame, so that nothing is emitted after the component is gone.
    inject(DestroyRef).onDestroy(() => this.wheel?.stop());
  }

  /** Drawn and at rest. */
  get ready(): boolean {
    return !!this.wheel && !this.wheel.moving;
  }

  start(): void {
    this.message.set('');
    this.wheel?.start();
  }

  /** A picture that can't be loaded leaves its segment plain. */
  protected hide({ target }: Event): void {
    (target as SVGElement).style.display = 'none';
  }

  protected hold(event: PointerEvent): void {
    // Refused when the wheel turns only by `start`, is moving or has had its last landing; the
    // message then stays. Once held, the pointer is captured, so its moves and its release arrive
    // even from outside the element.
    if (!this.wheel?.hold(angleOf(event), event.timeStamp)) return;
    this.message.set('');
    (event.currentTarget as Element).setPointerCapture(event.pointerId);
  }

  protected pull(event: PointerEvent): void {
    this.wheel?.pull(angleOf(event), event.timeStamp);
  }

  protected release(event: PointerEvent): void {
    this.wheel?.release(event.timeStamp);
  }

  private flick(direction: 1 | -1): void {
    // The peg jumps 35 degrees to the side to which the passing boundary pushes it, then springs
    // back.
    this.peg()?.nativeElement.animate([{ transform: `rotate(${direction * 35}deg)` }, { transform: 'none' }], {
      duration: 200,
      easing: 'cubic-bezier(0.34, 1.56, 0.64, 1)',
    });
    if (this.definition().hasSound) this.sounds.resume(`${this.url()}sounds/wheel_tick.mp3`);
  }
}

/** Where the finger is around the middle of the wheel, in degrees. */
function angleOf({ clientX, clientY, currentTarget }: PointerEvent): number {
  // Zero is to the right and angles grow clockwise, as y runs downwards: straight below is 90. On
  // the left the value jumps from 180 to -180; `pull` takes the shorter way, so 179 to -179 counts
  // as 2 degrees.
  const { left, top, width, height } = (currentTarget as Element).getBoundingClientRect();
  return (Math.atan2(clientY - top - height / 2, clientX - left - width / 2) * 180) / Math.PI;
}
