/*
 * Draws a row of tab buttons and keeps the chosen id in a two-way model. A click sets `chosen`,
 * from which `aria-selected` and `tabindex` follow. The `TabKeysDirective` on the host finds the
 * selected tab by that attribute and clicks its neighbour, so keys and taps change the choice by
 * the same path.
 */
import { Component, input, model } from '@angular/core';
import { chosenInView } from '../../lists/chosen-in-view';
import { IonIcon } from '../../pictures/ion-icon';
import { TabKeysDirective } from '../tab-keys.directive';

/**
 * The `Id` parameter lets a host narrow ids to a union of literals, so that `chosen` accepts no
 * other string.
 */
export interface Tab<Id extends string = string> {
  /**
   * Must be unique within the row: the template tracks the buttons by it and compares it with
   * `chosen`.
   */
  id: Id;
  /**
   * Also the button's accessible name, as the picture's `alt` is empty.
   */
  name: string;
  /** A picture above the name, or a sign in the tab's colour. */
  icon?: string;
  sign?: string;
}

/** A row of tabs: they share its width, and scroll sideways where they don't fit. The host shows the panels (`role="tabpanel"`). */
@Component({
  selector: 'app-tabs',
  imports: [IonIcon],
  template: `
    @for (tab of tabs(); track tab.id) {
      <button
        type="button"
        class="plain"
        role="tab"
        [attr.aria-selected]="tab.id === chosen()"
        [tabindex]="tab.id === chosen() ? 0 : -1"
        (click)="chosen.set(tab.id)"
      >
        @if (tab.icon; as icon) {
          <img [src]="icon" alt="" width="28" height="28" />
        }
        @if (tab.sign; as sign) {
          <ion-icon [icon]="sign" />
        }
        {{ tab.name }}
      </button>
    }
  `,
  styles: `
    :host {
      position: relative;
      flex: none;
      background: var(--vantu-card);
      box-shadow: 0 1px 0 var(--vantu-line);
    }
    button {
      flex: 1 0 auto;
      min-block-size: 52px;
      padding-inline: var(--space-4);
      border-block-end: 3px solid transparent;
      color: var(--vantu-ink-soft);
      font-weight: 600;
      text-align: center;
      text-transform: inherit;
      white-space: nowrap;
      transition:
        border-color 0.2s,
        color 0.2s;
    }
    /* Two always fit: their names break instead. */
    :host(:not(.growing)) :is(button:nth-last-child(2):first-child, button:nth-last-child(2):first-child + button) {
      flex: 1 1 0;
      min-inline-size: min-content;
      padding-inline: var(--space-2);
      white-space: normal;
    }
    /* More of them are on their way: those that are there stay in their places. */
    :host(.growing) {
      padding-inline: max(0px, calc(50% - 320px));
    }
    :host(.growing) button {
      flex-grow: 0;
    }
    img,
    ion-icon {
      display: block;
      margin: var(--space-2) auto 0;
    }
    ion-icon {
      font-size: 24px;
    }
    [aria-selected='true'] {
      border-color: var(--vantu-accent);
      color: var(--vantu-accent);
    }
    button:focus-visible {
      outline-offset: -3px;
    }
  `,
  host: { class: 'sideways' },
  hostDirectives: [TabKeysDirective],
})
export class TabsComponent<Id extends string> {
  readonly tabs = input.required<readonly Tab<Id>[]>();
  /**
   * Should match the id of one of the tabs. Otherwise no button is selected and all have
   * `tabindex` -1, so the Tab key passes the row by.
   */
  readonly chosen = model.required<Id>();

  constructor() {
    // Passed as a function because required inputs can't be read yet in the constructor. It yields
    // the chosen tab's index, or -1 if no id matches.
    chosenInView(() => this.tabs().findIndex(({ id }) => id === this.chosen()));
  }
}
