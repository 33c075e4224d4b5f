/*
 * Lays out a menu entry on the host's own button element, so clicks, `disabled` and ARIA
 * attributes stay with the host. Content marked `end` goes behind the text, and the rest fills the
 * growing middle. The fixed `type` keeps an entry inside a form from submitting it.
 */
import { Component, input } from '@angular/core';
import { IonIcon } from '../../pictures/ion-icon';

/** An entry of a menu: its picture or sign, if it has one, its text, and what stands at its end (`<span end>`). */
@Component({
  selector: 'button[app-menu-row]',
  imports: [IonIcon],
  template: `
    @if (icon(); as icon) {
      <img [src]="icon" alt="" width="28" height="28" />
    }
    @if (sign(); as sign) {
      <ion-icon [icon]="sign" />
    }
    <span class="grow"><ng-content /></span>
    <ng-content select="[end]" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: 100%;
      min-block-size: var(--touch);
      padding: 6px var(--space-3);
      border: 0;
      border-radius: var(--radius-small);
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    :host(:active) {
      background: var(--vantu-accent-soft);
    }
    @media (hover: hover) {
      :host(:hover) {
        background: var(--vantu-accent-soft);
      }
    }
    img {
      flex: none;
      object-fit: contain;
    }
    ion-icon {
      flex: none;
      inline-size: 28px;
      color: var(--row-sign, var(--vantu-accent));
      font-size: 24px;
    }
  `,
  host: { type: 'button' },
})
export class MenuRowComponent {
  /**
   * The address of a picture, while `sign` is an icon drawn in the colour of `--row-sign`. Given
   * both, the entry shows both, picture first.
   */
  readonly icon = input<string | null>();
  readonly sign = input<string>();
}
