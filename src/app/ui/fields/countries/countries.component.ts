/*
 * Shows a searchable radio list of countries and closes its pop-up with the code of the one
 * chosen. The constructor starts the loading, the inherited signals hold the list and the searched
 * text, and the filtered rows follow from both. A choice goes through setCoutry, which closes the
 * pop-up only for a code other than the current one; the button below closes it without a code,
 * which leaves the country as it was.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { DataFiles } from '../../../core/data-files.service';
import { LanguageService, texts } from '../../../core/language.service';
import type { DispoCountry } from '../../../records/country';
import { EmptyStateComponent } from '../../lists/empty-state/empty-state.component';
import { FirstRowDirective } from '../../lists/first-row.directive';
import { IonIcon } from '../../pictures/ion-icon';
import { RadioKeyDirective } from '../radio-key.directive';
import { SearchNameDirective } from '../search-name.directive';
import { CountryPicker } from './country-picker';

/** Chooses among the countries whose phone numbers the app checks. */
@Component({
  selector: 'app-countries',
  imports: [
    EmptyStateComponent,
    FirstRowDirective,
    IonButton,
    IonContent,
    IonFab,
    IonHeader,
    IonIcon,
    IonItem,
    IonRadio,
    IonRadioGroup,
    IonSearchbar,
    IonToolbar,
    RadioKeyDirective,
    SearchNameDirective,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-searchbar [placeholder]="texts().recherche" [debounce]="500" (ionInput)="onSearchInputChanged($event.detail.value)" />
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-radio-group [value]="selected()" (ionChange)="setCoutry($event.detail.value)">
        <div class="rows" [appFirstRow]="searchedText()">
          @for (country of FiltredCountries(); track country.code) {
            <ion-item lines="full">
              <img slot="start" class="flag" [src]="country.url" alt="" />
              <ion-radio mode="ios" [value]="country.code">{{ local(country, 'name') }}</ion-radio>
            </ion-item>
          } @empty {
            @if (searchedText()) {
              <app-empty-state [title]="empty().aucun" />
            }
          }
        </div>
      </ion-radio-group>
      <ion-fab slot="fixed" vertical="bottom" horizontal="center">
        <ion-button (click)="popUp.close()"><ion-icon slot="start" [icon]="earth" />{{ controls().confirmer }}</ion-button>
      </ion-fab>
    </ion-content>
  `,
  styleUrl: './country-picker.css',
})
export class CountriesComponent extends CountryPicker<DispoCountry> {
  protected readonly texts = texts('country-select');
  protected readonly controls = texts('controls');
  /**
   * Taken off the service and called from the template as a member of this component, so it can't
   * count on "this" being the service.
   */
  protected readonly local = inject(LanguageService).local;
  /**
   * Filters again when the list arrives or the searched text changes. Until the list is there it
   * is empty, and the template then stays blank unless something was searched, so a slow loading
   * isn't shown as a search without result.
   */
  protected readonly FiltredCountries = computed(() => this.matching(this.loaded()));

  constructor() {
    super();
    // The service has to be injected here, while the constructor runs. Nothing waits for the
    // promise: load itself catches a list that fails, tells the user and leaves the rows empty.
    void this.load(inject(DataFiles).getCountry());
  }
}
