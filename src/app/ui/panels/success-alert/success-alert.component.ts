/*
 * Shows a sign and a message, and asks the pop-up service to close 5000 ms after the component is
 * created, unless it is destroyed before that.
 */
import { Component, DestroyRef, inject, input } from '@angular/core';
import { PopUp } from '../../../core/pop-ups.service';
import { DrawnSignComponent, type SignKind } from '../../pictures/drawn-sign/drawn-sign.component';

/** Says how something went, under a small drawing that draws itself, and closes after five seconds. */
@Component({
  selector: 'app-success-alert',
  imports: [DrawnSignComponent],
  template: `
    <app-drawn-sign [kind]="kind()" />
    <p role="status" [dir]="direction()">{{ message() }}</p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-4);
      padding: var(--space-5);
      text-align: center;
    }
    p {
      unicode-bidi: plaintext;
      font-size: 1.125rem;
      font-weight: 600;
    }
  `,
})
export class SuccessAlertComponent {
  readonly kind = input.required<SignKind>();
  readonly message = input.required<string>();
  readonly direction = input<'ltr' | 'rtl'>('ltr');

  constructor() {
    // Taken here because `inject` works only while the component is being constructed, not later
    // in the timer's callback.
    const popUp = inject(PopUp);
    const timer = setTimeout(() => void popUp.close(), 5000);
    // A timer left running would still call `close()` after this message has gone, when another
    // pop-up may be showing.
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }
}
