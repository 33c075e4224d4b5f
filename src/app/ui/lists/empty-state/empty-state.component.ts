/*
 * Shows a centred message in place of a list: a title, and above and below it whatever else the
 * host has given. The button is drawn only when `action` has text, so without a label `act` can't
 * be emitted. The component does nothing about the tap itself; LoadFailedComponent, for one,
 * passes it on as its own `again`.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '../../pictures/ion-icon';

/** What a list says when it has nothing to show, or could not be loaded. */
@Component({
  selector: 'app-empty-state',
  imports: [IonIcon],
  template: `
    @if (icon(); as icon) {
      <ion-icon [icon]="icon" />
    }
    <h2 dir="auto">{{ title() }}</h2>
    @if (text()) {
      <p class="soft" dir="auto">{{ text() }}</p>
    }
    @if (action()) {
      <button type="button" class="plain" (click)="act.emit()">{{ action() }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-3);
      padding: var(--space-6) var(--space-5);
      text-align: center;
    }
    ion-icon {
      padding: 20px;
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent);
      font-size: 40px;
    }
    button {
      padding-inline: var(--space-5);
      border: 2px solid;
      border-radius: var(--radius-full);
      color: var(--vantu-accent);
      font-weight: 600;
      text-align: center;
    }
  `,
})
export class EmptyStateComponent {
  /**
   * Left out or empty, it draws no sign, and `text` and `action` follow the same rule.
   */
  readonly icon = input<string>();
  readonly title = input.required<string>();
  readonly text = input<string>();
  /** The label of the one thing to do about it. */
  readonly action = input<string>();
  readonly act = output();
}
