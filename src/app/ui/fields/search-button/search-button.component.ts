/*
 * Draws a button in the shape of a search field, with a sign, one line of text and a picture. It
 * takes no typing and searches nothing: a tap emits `open`, and what follows is up to the host.
 */
import { Component, input, output } from '@angular/core';
import { search } from 'ionicons/icons';
import { IonIcon } from '../../pictures/ion-icon';

/** Looks like a search field under a header, and opens the search: `<app-search-button below …>`. */
@Component({
  selector: 'app-search-button',
  imports: [IonIcon],
  template: `
    <button type="button" class="plain" (click)="open.emit()">
      <ion-icon [icon]="icon" />
      <span class="grow">{{ text() }}</span>
      <img [src]="picture()" alt="" width="32" height="32" />
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      inline-size: calc(100% - 2 * var(--space-4));
      max-inline-size: 608px;
      min-block-size: 52px;
      margin: 0 auto var(--space-3);
      padding-inline: var(--space-4);
      border: 1px solid var(--vantu-line);
      border-radius: var(--radius-full);
      background: var(--vantu-page);
      color: var(--vantu-ink-soft);
    }
    .grow {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    ion-icon {
      color: var(--vantu-accent);
      font-size: 22px;
    }
  `,
})
export class SearchButtonComponent {
  /**
   * Also names the button for screen readers, as the picture has an empty `alt`. Text too long for
   * the line ends in an ellipsis.
   */
  readonly text = input.required<string>();
  readonly picture = input.required<string>();
  readonly open = output();
  /**
   * A template reaches members of its class, not imports.
   */
  protected readonly icon = search;
}
