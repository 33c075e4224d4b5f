/*
 * Lists countries with their dial codes for choosing one, and builds on CountryPicker for the
 * loaded list, the search and the selection. What it adds is the order, with the current country
 * on top, and the paging: the list grows by a page whenever the infinite scroll nears its end. A
 * search leaves the paging aside and shows all its matches, and each new search text sets the
 * paging back to the start.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { HighlightDirective } from '../highlight.directive';
import type { CountryRecord } from '../../records/country';
import { DataFiles } from '../../core/data-files.service';
import { CountryPicker } from '../countries/country-picker';

/** Chooses among all dial codes, the current country first. */
@Component({
  selector: 'app-dialphone',
  imports: [
    HighlightDirective, IonButton, IonContent, IonFab, IonHeader, IonIcon, IonInfiniteScroll, IonInfiniteScrollContent,
    IonItem, IonList, IonRadio, IonRadioGroup, IonSearchbar, IonToolbar,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-searchbar placeholder="Rechercher par pays" aria-label="Rechercher par pays" [debounce]="500" (ionInput)="onSearchInputChanged($event.detail.value)" />
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-radio-group [value]="selected()" (ionChange)="setCoutry($event.detail.value)">
        <ion-list lines="full">
          @for (country of FiltredCountries(); track country) {
            <ion-item animate.enter="fadeIn" animate.leave="fadeOut">
              <img slot="start" class="flag" [src]="country.url" alt="" loading="lazy" />
              <ion-radio [value]="country.code">
                <b dir="ltr">
                  <span appTextHighlight [content]="country.dial_code" [searchTerm]="searchedText()" [caseSensitive]="false"></span>&ngsp;
                  <span appTextHighlight [content]="country.name" [searchTerm]="searchedText()" [caseSensitive]="false"></span>
                </b>
              </ion-radio>
            </ion-item>
          }
        </ion-list>
      </ion-radio-group>
      <ion-infinite-scroll threshold="100px" [disabled]="complete()" (ionInfinite)="loadData($event.target)">
        <ion-infinite-scroll-content loadingSpinner="bubbles" loadingText="Charger plus de données..." />
      </ion-infinite-scroll>
      <ion-fab slot="fixed" vertical="bottom" horizontal="center">
        <ion-button (click)="close()"><ion-icon slot="start" [icon]="earth" aria-hidden="true" />Confirmer</ion-button>
      </ion-fab>
    </ion-content>
  `,
  styleUrl: '../countries/country-picker.css',
})
export class DialphoneComponent extends CountryPicker<CountryRecord> {
  /**
   * How many countries each page adds.
   */
  private readonly interval = 15;
  /**
   * Counted from 0: page 0 shows the first 15 countries, page 1 the first 30.
   */
  private readonly page = signal(0);
  /**
   * Both filters keep the loaded order, so only the current country changes its place. Without one
   * nothing matches, and the list stays as it was loaded.
   */
  private readonly countries = computed(() => {
    const own = (country: CountryRecord) => country.code === this.selectedCountry()?.code;
    return [...this.loaded().filter(own), ...this.loaded().filter((country) => !own(country))];
  });
  /**
   * The slice starts at 0 each time, so earlier pages stay in view as the list grows. While
   * nothing is loaded both lists are empty, which counts as complete and keeps the infinite scroll
   * disabled.
   */
  protected readonly FiltredCountries = computed(() =>
    this.searchedText() ? this.matching(this.countries()) : this.countries().slice(0, (this.page() + 1) * this.interval));
  /** Nothing more to load: a search shows all it found at once. */
  protected readonly complete = computed(() => !!this.searchedText() || this.FiltredCountries().length === this.countries().length);

  constructor() {
    super();
    // The list arrives later; the computed lists follow by themselves once it is there.
    void this.load(inject(DataFiles).getAllCountry());
  }

  protected override onSearchInputChanged(text?: string | null): void {
    super.onSearchInputChanged(text);
    // Once the search is cleared, the list begins again with its first 15 countries, however far
    // it had grown before.
    this.page.set(0);
  }

  protected loadData(loader: HTMLIonInfiniteScrollElement): void {
    // Read before the delay, so two calls within the same half second both lead to the same next
    // page and none is skipped.
    const page = this.page();
    setTimeout(() => {
      // Called in either case, since the infinite scroll stays in its loading state until it is
      // told that loading is complete.
      void loader.complete();
      // A search begun during the delay has set the page to 0, and it must stay there.
      if (!this.searchedText()) this.page.set(page + 1);
    }, 500);
  }
}
