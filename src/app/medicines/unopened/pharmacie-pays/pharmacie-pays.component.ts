/*
 * Draws a list of places in a pop-up, headed by an entry for the surroundings, and closes with the
 * string of the box that changed. Nothing is drawn while `Delegation` is undefined; an empty array
 * still gives the heading and the "gps" entry.
 */
import { Component, inject, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import type { PharmacyPlace } from '../../../records/pharmacy';

/** A small list of governorates, with "around me" before them; the first tick closes it with "gps" or an id. */
@Component({
  selector: 'app-pharmacie-pays',
  imports: [IonCheckbox, IonItem, IonItemDivider, IonList],
  template: `
    @if (Delegation(); as places) {
      <ion-list>
        <ion-item-divider sticky>{{ texts().titrePopoverVille }}</ion-item-divider>
        <ion-item lines="none">
          <ion-checkbox justify="space-between" [checked]="Selected_pays_Phar() === 'gps'" (ionChange)="popUp.close('gps')">{{
            town().Autour
          }}</ion-checkbox>
        </ion-item>
        @for (place of places; track place.id_location; let last = $last) {
          <ion-item [lines]="last ? 'none' : 'full'">
            <ion-checkbox
              justify="space-between"
              [checked]="Selected_pays_Phar() === place.id_location"
              (ionChange)="popUp.close(place.id_location)"
              >{{ local(place, 'locname') }}</ion-checkbox
            >
          </ion-item>
        }
      </ion-list>
    }
  `,
})
export class PharmaciePaysComponent {
  /**
   * The handlers pass a fixed value and ignore the event's `checked`, so unticking the current
   * place closes with that same place again.
   */
  readonly popUp = inject<PopUp<string>>(PopUp);
  readonly Delegation = input<readonly PharmacyPlace[]>();
  /**
   * Decides which box starts ticked; null matches neither "gps" nor a place's id.
   */
  readonly Selected_pays_Phar = input<string | null>(null);
  protected readonly texts = texts('Pharmacie');
  protected readonly town = texts('gouv');
  /**
   * Taken off the service as a bare function, so it has to work without the service as its `this`.
   */
  protected readonly local = inject(LanguageService).local;
}
