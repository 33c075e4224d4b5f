/*
 * Shows the dial codes of all countries in a searchable radio list and closes its pop-up with the
 * code chosen. The loaded list passes through three steps: the current country is moved to the
 * front, the searched text filters the result, and the drawn list hands the template its rows in
 * portions. Loading, search and answer come from the base class, so a tap on the current country
 * closes nothing.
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
import type { CountryRecord } from '../../../records/country';
import { EmptyStateComponent } from '../../lists/empty-state/empty-state.component';
import { DrawnList } from '../../lists/paged-list/paged-list';
import { PagedListComponent } from '../../lists/paged-list/paged-list.component';
import { IonIcon } from '../../pictures/ion-icon';
import { HighlightDirective } from '../../texts/highlight.directive';
import { CountryPicker } from '../countries/country-picker';
import { RadioKeyDirective } from '../radio-key.directive';
import { SearchNameDirective } from '../search-name.directive';

/** Chooses among all dial codes, the current country first. */
@Component({
  selector: 'app-dialphone',
  imports: [
    EmptyStateComponent,
    HighlightDirective,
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
    PagedListComponent,
    RadioKeyDirective,
    SearchNameDirective,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-searchbar placeholder="Rechercher par pays" [debounce]="500" (ionInput)="onSearchInputChanged($event.detail.value)" />
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-radio-group [value]="selected()" (ionChange)="setCoutry($event.detail.value)">
        <app-paged-list [list]="list">
          <div class="rows">
            @for (country of list.rows(); track country.code) {
              <ion-item lines="full" animate.enter="fadeIn" animate.leave="fadeOut">
                <img slot="start" class="flag" [src]="country.url" alt="" loading="lazy" />
                <ion-radio [value]="country.code">
                  <b dir="ltr">
                    <span appTextHighlight [content]="country.dial_code" [searchTerm]="searchedText()" [caseSensitive]="false"></span>&ngsp;
                    <span appTextHighlight [content]="country.name" [searchTerm]="searchedText()" [caseSensitive]="false"></span>
                  </b>
                </ion-radio>
              </ion-item>
            }
          </div>
          @if (searchedText()) {
            <app-empty-state [title]="empty().aucun" />
          }
        </app-paged-list>
      </ion-radio-group>
      <ion-fab slot="fixed" vertical="bottom" horizontal="center">
        <ion-button (click)="popUp.close()"><ion-icon slot="start" [icon]="earth" />Confirmer</ion-button>
      </ion-fab>
    </ion-content>
  `,
  styleUrl: '../countries/country-picker.css',
})
export class DialphoneComponent extends CountryPicker<CountryRecord> {
  /**
   * Puts the current country first and keeps the others in the order of the file: with 'zw'
   * chosen, the rows run 'zw', then the file from its start without 'zw'. Both filters make new
   * arrays, so the loaded one isn't reordered. Without a current country the first filter finds
   * nothing and the order of the file remains.
   */
  private readonly countries = computed(() => {
    const own = (country: CountryRecord) => country.code === this.selectedCountry()?.code;
    return [...this.loaded().filter(own), ...this.loaded().filter((country) => !own(country))];
  });
  /**
   * Filters after the reordering, and a filter keeps the order, so the current country still leads
   * when it matches. When it doesn't match, it drops out like any other.
   */
  protected readonly FiltredCountries = computed(() => this.matching(this.countries()));
  /**
   * Takes the signals themselves, not their values, so later changes reach it. It has to stand
   * below FiltredCountries: fields are set from top to bottom, and above it this one would be
   * given undefined. With 15 as its portion, 15 rows are drawn at first, and again once a search
   * is cleared.
   */
  protected readonly list = new DrawnList(this.FiltredCountries, this.searchedText, 15);

  constructor() {
    super();
    // Injected while the constructor runs, as inject demands. A list that fails to load is handled
    // inside load, so the promise can be left alone.
    void this.load(inject(DataFiles).getAllCountry());
  }
}
