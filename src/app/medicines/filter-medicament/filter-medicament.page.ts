/*
 * Requests the medication classes on creation and shows how that goes: a progress bar while the
 * reading is busy, and a notice with a retry when it has failed. The retry calls the same load as
 * the constructor. The header's button opens the medication search and doesn't depend on the
 * classes, so it can be used while they load or after a failure.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSelect } from '@ionic/angular/ion-select';
import { search } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { Reading } from '../../core/reading';
import type { MedicineClasses } from '../../records/pharmaceutical';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Medicines } from '../medicines.service';

/** Loads the classes of medications, and offers the search. Its texts are French in every language. */
@Component({
  selector: 'app-filter-medicament',
  imports: [IonButton, IonContent, IonIcon, IonProgressBar, IonSelect, LoadFailedComponent, PageHeaderComponent],
  template: `
    <app-page-header home title="Médicaments">
      <ion-button [attr.aria-label]="searchTexts().Recherche" (click)="panels.search('medicament')"
        ><ion-icon slot="icon-only" [icon]="icon"
      /></ion-button>
    </app-page-header>
    <ion-content>
      @if (classes.busy()) {
        <ion-progress-bar type="indeterminate" color="warning" />
      }
      <div class="column">
        <div class="card"><ion-select label="Spécialité" /></div>
        @if (classes.failed()) {
          <app-load-failed (again)="load()" />
        }
      </div>
    </ion-content>
  `,
})
export class FilterMedicamentPage {
  private readonly medicines = inject(Medicines);
  protected readonly panels = inject(Panels);
  /**
   * The search button shows just an icon, so its accessible name comes from these texts.
   */
  protected readonly searchTexts = texts('searching');
  protected readonly icon = search;
  /**
   * Holds the state of the request as well as its result; the template asks it for busy and
   * failed.
   */
  protected readonly classes = new Reading<MedicineClasses>();

  constructor() {
    this.load();
  }

  /**
   * The promise isn't awaited, as the outcome reaches the template through classes. Trying again
   * reuses the same reading.
   */
  protected load(): void {
    void this.classes.read(this.medicines.classes());
  }
}
