import { Component, input, output } from '@angular/core';
import { chosenInView } from '../../lists/chosen-in-view';

export interface Chip {
  id: string;
  name: string;
}

/** One of several, in a row that scrolls sideways: what narrows the list beneath. */
@Component({
  selector: 'app-chips',
  template: `
    @for (chip of chips(); track chip.id) {
      <button type="button" class="plain" [attr.aria-pressed]="chip.id === chosen()" (click)="chosenChange.emit(chip.id)">{{
        chip.name
      }}</button>
    }
  `,
  styles: `
    :host {
      position: relative;
      box-sizing: border-box;
      min-block-size: calc(var(--touch) + 2 * var(--space-2));
      gap: var(--space-2);
      max-inline-size: 640px;
      margin-inline: auto;
      padding: var(--space-2) var(--space-4);
    }
    button {
      flex: none;
      padding-inline: var(--space-4);
      border: 1px solid var(--vantu-line);
      border-radius: var(--radius-full);
      background: var(--vantu-card);
      font-weight: 500;
    }
    [aria-pressed='true'] {
      border-color: var(--vantu-accent);
      background: var(--vantu-accent);
      color: #fff;
    }
  `,
  host: { class: 'sideways' },
})
export class ChipsComponent {
  readonly chips = input.required<readonly Chip[]>();
  readonly chosen = input.required<string>();
  /** Each tap, also on the chosen one: the list may show what a search has found. */
  readonly chosenChange = output<string>();

  constructor() {
    chosenInView(() => this.chips().findIndex(({ id }) => id === this.chosen()));
  }
}
