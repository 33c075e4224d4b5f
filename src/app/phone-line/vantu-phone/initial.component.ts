/*
 * Draws a round badge with the first letter of a name, or a person icon where there is no name.
 * One computed value derives the letter, and a second uses it to find the background colour.
 */
import { Component, computed, input } from '@angular/core';
import { personOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** A caller's first letter on its colour. */
@Component({
  selector: 'app-initial',
  imports: [IonIcon],
  template: `@if (char(); as letter) {
      {{ letter }}
    } @else {
      <ion-icon [icon]="icon" />
    }`,
  styles: `
    :host {
      display: grid;
      flex: none;
      place-items: center;
      inline-size: var(--size, 46px);
      block-size: var(--size, 46px);
      border-radius: 50%;
      background: #455a64;
      color: #fff;
      font-size: calc(var(--size, 46px) * 0.45);
      font-weight: 600;
      text-shadow:
        0 0 1px #000,
        0 0 2px #000,
        0 0 3px rgb(0 0 0 / 60%);
    }
  `,
  host: { 'aria-hidden': 'true', '[style.background]': 'color()' },
})
export class InitialComponent {
  readonly name = input<string | null>();
  readonly colors = input.required<Readonly<Record<string, string>>>();
  protected readonly icon = personOutline;
  /**
   * Spreading splits by code point, so a character made of a surrogate pair isn't cut in half. "
   * ali" gives "A".
   */
  protected readonly char = computed(() => [...(this.name() ?? '').trim()][0]?.toUpperCase() ?? '');
  /**
   * The letter is looked up in lower case: "A" is found under "a". With null no inline background
   * is set, and the grey of the stylesheet shows.
   */
  protected readonly color = computed(() => this.colors()[this.char().toLowerCase()] ?? null);
}
