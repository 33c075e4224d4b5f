/*
 * Shows a heading and, when `all` has a text, a button that only emits `open`; where it leads is
 * up to the parent.
 */
import { Component, input, output } from '@angular/core';

/** The heading of a block, with the link that opens all of it. */
@Component({
  selector: 'app-home-title',
  template: `
    <h2 class="grow">{{ title() }}</h2>
    @if (all()) {
      <button type="button" class="plain" (click)="open.emit()">{{ all() }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      min-block-size: var(--touch);
      padding-inline: var(--space-4);
    }
    button {
      flex: none;
      padding-inline-start: var(--space-3);
      color: var(--vantu-accent);
      font-weight: 600;
    }
  `,
})
export class HomeTitleComponent {
  readonly title = input('');
  /**
   * The label of the button. Left out or empty, there is no button, and `open` never fires.
   */
  readonly all = input<string>();
  readonly open = output();
}
