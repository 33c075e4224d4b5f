import { Component, input, output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Chip, ChipsComponent } from '../chips/chips.component';

/** Stays above a list of what lies somewhere: the places to narrow it to, and word of the search for the phone's position. */
@Component({
  selector: 'app-place-strip',
  imports: [ChipsComponent, IonSpinner],
  template: `
    @if (locating(); as text) {
      <p role="status"><ion-spinner aria-hidden="true" /> {{ text }}</p>
    }
    @if (places().length || awaited()) {
      <app-chips [chips]="places()" [chosen]="chosen() ?? ''" (chosenChange)="choose.emit($event)" />
    }
  `,
  styles: `
    :host {
      display: block;
      position: sticky;
      inset-block-start: 0;
      z-index: var(--layer-above);
      background: var(--vantu-page);
    }
    p {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-2);
      padding: var(--space-2);
      background: var(--vantu-warning-soft);
      color: var(--vantu-warning);
      font-weight: 500;
      animation: fade-from-nothing 1s;
    }
    ion-spinner {
      inline-size: 20px;
      block-size: 20px;
      color: inherit;
    }
  `,
})
export class PlaceStripComponent {
  /** Said while the phone's position is being looked for. */
  readonly locating = input('');
  readonly places = input<readonly Chip[]>([]);
  /** The places are on their way: their room is kept. */
  readonly awaited = input(false);
  readonly chosen = input<string | null>(null);
  /** The id of the tapped place. */
  readonly choose = output<string>();
}
