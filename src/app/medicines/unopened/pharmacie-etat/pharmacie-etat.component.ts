/*
 * Draws the pharmacy types as a list of checkboxes in a pop-up and answers the opener with the
 * entry whose box changed. Entries come in through `type` and are changed in place, so the opener
 * finds the new tick on its own objects.
 */
import { Component, inject, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import type { PharmacyType } from '../../pharmacy-texts';

/**
 * `isChecked` may be absent; the template's `!!` then shows the box unticked.
 */
export type PharmacyTypeEntry = PharmacyType & { isChecked?: boolean };

/** A small list of the types of pharmacies; the first tick closes it. */
@Component({
  selector: 'app-pharmacie-etat',
  imports: [IonCheckbox, IonIcon, IonItem, IonItemDivider, IonList],
  template: `
    <ion-list>
      <ion-item-divider sticky>{{ texts().titrePopoverType }}</ion-item-divider>
      @for (entry of type(); track entry.val; let last = $last) {
        <ion-item [lines]="last ? 'none' : 'full'">
          <ion-icon slot="start" [icon]="entry.src" />
          <ion-checkbox justify="space-between" [checked]="!!entry.isChecked" (ionChange)="choose(entry, $event.detail.checked)">{{
            texts()[entry.text]
          }}</ion-checkbox>
        </ion-item>
      }
    </ion-list>
  `,
})
export class PharmacieEtatComponent {
  readonly popUp = inject<PopUp<PharmacyTypeEntry>>(PopUp);
  /** The opener's own entries: they keep their ticks. */
  readonly type = input<readonly PharmacyTypeEntry[]>([]);
  protected readonly texts = texts('Pharmacie');

  protected choose(entry: PharmacyTypeEntry, checked: boolean): void {
    // Written before the closing, so that the entry handed over already carries its new state.
    // Unticking comes this way too, with `checked` false, and closes the list just the same.
    entry.isChecked = checked;
    void this.popUp.close(entry);
  }
}
