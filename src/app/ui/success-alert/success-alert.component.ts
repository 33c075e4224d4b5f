/*
 * Shows the outcome of an action inside a pop-up, then closes that pop-up. The kind selects one
 * entry of a table, and both the path and the colour of the drawing derive from it. A timer starts
 * as soon as the component is built and is cancelled when it is destroyed.
 */
import { Component, computed, DestroyRef, inject, input } from '@angular/core';
import { PopUp } from '../../core/pop-ups.service';

/**
 * The paths are laid out for the 48 by 48 viewBox and have to stay inside its circle of radius 21.
 * The keys make up AlertKind, so a new entry here is accepted as a kind at once.
 */
const drawings = {
  added: { color: 'success', path: 'M15 25l7 7 12-15' },
  known: { color: 'accent', path: 'M24 34v-13M24 14.5v.5' },
  removed: { color: 'accent', path: 'M15 24h18' },
  refused: { color: 'danger', path: 'M17 17l14 14M31 17l-14 14' },
  expired: { color: 'warning', path: 'M24 14v11l7 4' },
} as const;
export type AlertKind = keyof typeof drawings;

/** Says how something went, under a small drawing that draws itself, and closes after five seconds. */
@Component({
  selector: 'app-success-alert',
  template: `
    <svg viewBox="0 0 48 48" width="120" height="120" aria-hidden="true" [style.color]="color()">
      <circle cx="24" cy="24" r="21" pathLength="1" />
      <path pathLength="1" [attr.d]="drawing().path" />
    </svg>
    <p role="status" [dir]="direction()">{{ message() }}</p>
  `,
  styles: `
    :host { display: flex; flex-direction: column; align-items: center; gap: var(--space-4); padding: var(--space-5); text-align: center }
    svg { fill: none; stroke: currentColor; stroke-width: 3; stroke-linecap: round; stroke-linejoin: round }
    circle, path { stroke-dasharray: 1; animation: draw 500ms ease-out backwards }
    path { animation-delay: 400ms }
    p { font-size: 1.125rem; font-weight: 600 }
    @keyframes draw { from { stroke-dashoffset: 1; opacity: 0 } }
  `,
})
export class SuccessAlertComponent {
  readonly kind = input.required<AlertKind>();
  readonly message = input.required<string>();
  readonly direction = input<'ltr' | 'rtl'>('ltr');
  protected readonly drawing = computed(() => drawings[this.kind()]);
  /**
   * 'refused' gives var(--vantu-danger). The strokes use currentColor, so this one value colours
   * circle and path together.
   */
  protected readonly color = computed(() => `var(--vantu-${this.drawing().color})`);

  constructor() {
    const popUp = inject(PopUp);
    const timer = setTimeout(() => void popUp.close(), 5000);
    // Without this, a pop-up closed by hand within the five seconds would still get a late call to
    // close().
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }
}
