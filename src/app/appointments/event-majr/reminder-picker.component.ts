/*
 * Offers two wheels, one for the day and one for the hour, and closes with both choices joined
 * into one text, or with nothing when cancelled. The signal `chosen` holds one entry per wheel, in
 * the order of the columns.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { PopUp } from '../../core/pop-ups.service';

/** How long before an appointment, and at what hour, its patient is reminded: "Jour -2 à 18h". */
@Component({
  selector: 'app-reminder-picker',
  imports: [IonButton, IonPicker, IonPickerColumn, IonPickerColumnOption],
  template: `
    <ion-picker>
      @for (column of multiColumnOptions; track $index) {
        <ion-picker-column [value]="column[0]" (ionChange)="choose($index, $event.detail.value)">
          @for (option of column; track option) {
            <ion-picker-column-option [value]="option">{{ option }}</ion-picker-column-option>
          }
        </ion-picker-column>
      }
    </ion-picker>
    <div class="row">
      <ion-button class="grow" color="soft" (click)="popUp.close()">Annuler</ion-button>
      <ion-button class="grow" (click)="popUp.close(chosen().join(' à '))">Confirmer</ion-button>
    </div>
  `,
  styles: `
    :host {
      display: block;
      background: var(--vantu-card);
    }
    .row {
      padding: 0 var(--space-4) var(--space-4);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class ReminderPickerComponent {
  readonly popUp = inject<PopUp<string>>(PopUp);
  /**
   * reminderFields reads the number after "-" and the one before "h" out of the joined text, so
   * new options have to keep these forms.
   */
  protected readonly multiColumnOptions = [
    ['Jour -1', 'Jour -2', 'Jour -3'],
    ['17h', '18h', '19h'],
  ] as const;
  /**
   * Has to match the column[0] that the template preselects. Otherwise confirming without turning
   * a wheel would return something other than what is shown.
   */
  protected readonly chosen = signal<readonly string[]>(this.multiColumnOptions.map(([first]) => first));

  /**
   * Builds a new array, since a signal given the same array again would notify nobody. From ['Jour
   * -1', '17h'], choose(1, '18h') makes ['Jour -1', '18h'], which is confirmed as "Jour -1 à 18h".
   */
  protected choose(column: number, option: unknown): void {
    this.chosen.update((chosen) => chosen.map((old, index) => (index === column ? String(option) : old)));
  }
}
