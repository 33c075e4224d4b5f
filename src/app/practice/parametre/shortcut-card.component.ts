/*
 * Draws a menu card on a native button, so clicks, focus and the keyboard work as the browser
 * provides them, and the parent handles the tap.
 */
import { Component, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** A way to another screen. A spinner takes the picture's place until that is there. */
@Component({
  selector: 'button[app-shortcut-card]',
  imports: [IonSpinner],
  template: `
    @if (busy()) {
      <ion-spinner aria-label="En cours" />
    } @else {
      <img [src]="icon()" alt="" width="40" height="40" />
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--space-2);
      inline-size: 100%;
      padding: var(--space-4) 4px;
      font-weight: 500;
      text-align: center;
      hyphens: auto;
      overflow-wrap: anywhere;
    }
    ion-spinner {
      inline-size: 40px;
      block-size: 40px;
    }
  `,
  host: { type: 'button', class: 'plain card' },
})
export class ShortcutCardComponent {
  readonly icon = input.required<string>();
  /**
   * The card doesn't track any work itself: the parent sets this, and the button stays clickable
   * meanwhile.
   */
  readonly busy = input(false);
}
