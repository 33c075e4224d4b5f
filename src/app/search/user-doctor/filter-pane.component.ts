/*
 * Shows one checkbox for home visits and one for cnam, and keeps no state of its own. Each box
 * reads its tick from a signal of the DoctorResults passed in, and a change goes straight back to
 * that object's setter. Closing the pane therefore neither applies nor undoes anything.
 */
import { Component, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { texts } from '../../core/language.service';
import type { DoctorResults } from './doctor-results';

/** The filters of the doctor list: each change counts at once. */
@Component({
  selector: 'app-filter-pane',
  imports: [IonCheckbox],
  template: `
    <img src="assets/telemed/config.svg" alt="" width="48" height="48" />
    <h2>{{ texts().Filter }}</h2>
    <p class="soft">{{ texts().filters }}</p>
    <ion-checkbox justify="space-between" [checked]="filters().homeVist()" (ionChange)="filters().isVistHome($event.detail.checked)">{{
      texts().homevisit
    }}</ion-checkbox>
    <ion-checkbox justify="space-between" [checked]="filters().cnam()" (ionChange)="filters().isCnam($event.detail.checked)">{{
      texts().cnam
    }}</ion-checkbox>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      padding: var(--space-6) var(--space-5) calc(var(--space-4) + env(safe-area-inset-bottom));
    }
    h2 {
      margin-block-start: var(--space-2);
    }
    p {
      margin-block-end: var(--space-3);
      text-align: center;
    }
    ion-checkbox {
      inline-size: 100%;
      padding-block: 14px;
      font-size: 1.0625rem;
    }
    ion-checkbox + ion-checkbox {
      border-block-start: 1px solid var(--vantu-line);
    }
  `,
})
export class FilterPaneComponent {
  /**
   * The object that also feeds the doctor list. Its setters store the tick first and then restart
   * the list, except in near-me mode without a position yet: there the pending first question
   * reads the ticks once the position is known.
   */
  readonly filters = input.required<DoctorResults>();
  protected readonly texts = texts('user-doc');
}
