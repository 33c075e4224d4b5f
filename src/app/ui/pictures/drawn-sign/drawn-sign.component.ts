/*
 * Turns a kind into a path and a colour, and draws the path inside a circle. The circle takes 500
 * ms and the path starts after 400 ms, so the two strokes overlap slightly. The waiting kind has
 * no such stroke: its path turns without end, or stands still where reduced motion is preferred.
 */
import { Component, computed, input } from '@angular/core';

/**
 * Paths are in the units of the 48 by 48 view box, whose centre is 24,24. The waiting path ends
 * exactly there, so it turns like the hand of a clock.
 */
const drawings = {
  added: { color: 'success', path: 'M15 25l7 7 12-15' },
  known: { color: 'accent', path: 'M24 34v-13M24 14.5v.5' },
  removed: { color: 'accent', path: 'M15 24h18' },
  refused: { color: 'danger', path: 'M17 17l14 14M31 17l-14 14' },
  expired: { color: 'warning', path: 'M24 14v11l7 4' },
  waiting: { color: 'accent', path: 'M24 13v11' },
} as const;
/**
 * Taken from the keys, so a new row above is at once a kind that hosts can pass.
 */
export type SignKind = keyof typeof drawings;

/** A small drawing that draws itself, and tells how something went. */
@Component({
  selector: 'app-drawn-sign',
  template: `
    <svg viewBox="0 0 48 48" aria-hidden="true" [class.waiting]="kind() === 'waiting'" [style.color]="color()">
      <circle cx="24" cy="24" r="21" pathLength="1" />
      <path pathLength="1" [attr.d]="drawing().path" />
    </svg>
  `,
  styles: `
    :host {
      display: block;
      flex: none;
      inline-size: 120px;
    }
    svg {
      display: block;
      fill: none;
      stroke: currentColor;
      stroke-width: 3;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
    circle,
    path {
      stroke-dasharray: 1;
      animation: draw 500ms ease-out backwards;
    }
    path {
      animation-delay: 400ms;
    }
    .waiting path {
      transform-origin: center;
      animation: turn 4s linear infinite;
    }
    @keyframes draw {
      from {
        stroke-dashoffset: 1;
        opacity: 0;
      }
    }
    @keyframes turn {
      to {
        transform: rotate(1turn);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      .waiting path {
        animation: none;
      }
    }
  `,
})
export class DrawnSignComponent {
  readonly kind = input.required<SignKind>();
  protected readonly drawing = computed(() => drawings[this.kind()]);
  /**
   * For `added` this gives `var(--vantu-success)`, which both strokes take over through
   * `currentColor`.
   */
  protected readonly color = computed(() => `var(--vantu-${this.drawing().color})`);
}
