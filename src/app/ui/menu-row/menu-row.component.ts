/*
 * Turns a plain `button` that carries the attribute `app-menu-row` into a full-width row. The host
 * stays a real button, so clicks, focus and disabling work as usual, and its fixed type keeps it
 * from submitting a form around it.
 */
import { Component, input } from '@angular/core';

/** An entry of a side menu: a picture, if it has one, and its text. */
@Component({
  selector: 'button[app-menu-row]',
  template: `
    @if (icon(); as icon) { <img [src]="icon" alt="" width="28" height="28" /> }
    <span class="grow"><ng-content /></span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-4);
      inline-size: 100%;
      min-block-size: var(--touch);
      padding: 6px var(--space-4);
      border: 0;
      border-radius: var(--radius-small);
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    :host(:active) { background: var(--vantu-accent-soft) }
    @media (hover: hover) { :host(:hover) { background: var(--vantu-accent-soft) } }
    img { flex: none; object-fit: contain }
  `,
  host: { type: 'button' },
})
export class MenuRowComponent {
  /**
   * Without a value no image is drawn and the text moves to the start. The image has an empty
   * `alt`, as the text names the row.
   */
  readonly icon = input<string | null>();
}
