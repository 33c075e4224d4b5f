import { Component, input, output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** Stays above a list of what lies somewhere: the places to narrow it to, and word of the search for the phone's position. */
@Component({
  selector: 'app-place-strip',
  imports: [IonSpinner],
  template: `
    @if (locating(); as text) { <p role="status"><ion-spinner /> {{ text }}</p> }
    @if (places().length) {
      <ul>
        @for (place of places(); track place.id) {
          <li><button type="button" class="plain" [class.on]="place.id === chosen()" [attr.aria-pressed]="place.id === chosen()" (click)="choose.emit(place.id)">{{ place.name }}</button></li>
        }
      </ul>
    }
  `,
  styles: `
    :host { display: block; position: sticky; inset-block-start: 0; z-index: var(--layer-above); background: var(--vantu-page) }
    p {
      display: flex; align-items: center; justify-content: center; gap: var(--space-2); padding: var(--space-2);
      background: var(--vantu-warning-soft); color: var(--vantu-warning); font-weight: 500; animation: fade-from-nothing 1s;
    }
    ion-spinner { inline-size: 20px; block-size: 20px; color: inherit }
    ul {
      display: flex; gap: var(--space-2); max-inline-size: 640px; margin: 0 auto; padding: var(--space-2) var(--space-4);
      overflow-x: auto; overscroll-behavior-x: contain; list-style: none; scrollbar-width: none;
    }
    button { padding-inline: var(--space-4); border: 1px solid var(--vantu-line); border-radius: var(--radius-full); background: var(--vantu-card); font-size: 0.9375rem; white-space: nowrap }
    .on { border-color: var(--vantu-accent); background: var(--vantu-accent); color: #fff }
  `,
})
export class PlaceStripComponent {
  /** Said while the phone's position is being looked for. */
  readonly locating = input('');
  readonly places = input<readonly { id: string; name: string }[]>([]);
  readonly chosen = input<string | null>(null);
  /** The id of the tapped place. */
  readonly choose = output<string>();
}
