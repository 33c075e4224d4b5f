/*
 * Moves its element by the CSS property `translate`, following one pointer from press to release.
 * `take` notes where the move starts, `move` works out the offset from that start, and letting go
 * clears `grip`. `moved` outlives the release, because the click comes after it and has to be
 * stopped.
 */
import { Directive, ElementRef, inject, input, signal } from '@angular/core';

/** A shorter way is a tap with an unsteady finger. */
const threshold = 8;

/** Lets a finger move an element about inside the window; a tap on it still counts as one. */
@Directive({
  selector: '[appMovable]',
  host: {
    style: 'touch-action: none',
    '[style.translate]': 'offset().x + "px " + offset().y + "px"',
    '(pointerdown)': 'take($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'grip = null',
    '(pointercancel)': 'grip = null',
    '(dragstart)': '$event.preventDefault()',
  },
})
export class MovableDirective {
  readonly appMovable = input.required<'everywhere' | 'vertically'>();
  protected readonly offset = signal({ x: 0, y: 0 });
  /**
   * Pointer, offset and box as they were at the press; null while nothing is held.
   */
  protected grip: { x: number; y: number; offset: { x: number; y: number }; box: DOMRect } | null = null;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private moved = false;

  constructor() {
    // The click that ends a move is none.
    const swallow = (event: Event) => {
      if (this.moved) event.stopImmediatePropagation();
    };
    // Capturing lets it run before the click handlers inside the element and the bubbling ones on
    // it.
    this.element.addEventListener('click', swallow, { capture: true });
  }

  protected take({ clientX, clientY }: PointerEvent): void {
    this.moved = false;
    this.grip = { x: clientX, y: clientY, offset: this.offset(), box: this.element.getBoundingClientRect() };
  }

  protected move({ clientX, clientY, pointerId }: PointerEvent): void {
    if (!this.grip) return;
    const { x, y, offset, box } = this.grip;
    // Keeps the box inside the window: with its left edge at 20, a pull of -50 becomes -20.
    const across = this.appMovable() === 'everywhere' ? clamp(clientX - x, -box.left, innerWidth - box.right) : 0;
    const down = clamp(clientY - y, -box.top, innerHeight - box.bottom);
    // 5 px across and 6 down make about 7.8, still a tap.
    if (!this.moved && Math.hypot(across, down) < threshold) return;
    // Captured only now, so that a plain tap still clicks what lies under the finger.
    if (!this.moved) this.element.setPointerCapture(pointerId);
    this.moved = true;
    // Counted from the press, not from the last event, so nothing adds up twice.
    this.offset.set({ x: offset.x + across, y: offset.y + down });
  }
}

function clamp(value: number, least: number, most: number): number {
  return Math.min(Math.max(value, least), most);
}
