/*
 * Draws a round button that holds only an arrow, and slides it in from the side and out again by
 * the classes `comes` and `goes`. It does no scrolling and has no output: a click bubbles up to
 * the host element, where the page can listen for it.
 */
import { Component, input } from '@angular/core';
import { arrowUp } from 'ionicons/icons';
import { IonIcon } from '../../pictures/ion-icon';

/** Back to the top of a long page: `<app-up-button slot="fixed" animate.enter="comes" animate.leave="goes" …>` inside the content. */
@Component({
  selector: 'app-up-button',
  imports: [IonIcon],
  template: `<button type="button" class="plain" [attr.aria-label]="label()"><ion-icon [icon]="icon" /></button>`,
  styles: `
    :host {
      inset-block-end: calc(var(--space-4) + env(safe-area-inset-bottom));
      inset-inline-end: var(--space-4);
    }
    button {
      display: grid;
      place-items: center;
      inline-size: 52px;
      block-size: 52px;
      border-radius: 50%;
      background: var(--vantu-accent);
      box-shadow: var(--shadow-high);
      color: #fff;
      font-size: 24px;
    }
    :host(.comes) {
      animation: slide 300ms;
    }
    :host(.goes) {
      animation: slide 300ms reverse;
    }
    @keyframes slide {
      from {
        transform: translateX(100px);
      }
    }
  `,
})
export class UpButtonComponent {
  /**
   * The button's only name for screen readers, as it shows no text; hence required.
   */
  readonly label = input.required<string>();
  protected readonly icon = arrowUp;
}
