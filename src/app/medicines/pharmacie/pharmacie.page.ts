/*
 * Shows the filter bar and the list of pharmacies, and passes what the user does on to a
 * PharmacySearch that it provides itself, so each instance of the page has its own filters,
 * position and list. The labels are computed from that search's signals and the current language.
 * A choice goes from a dialog through `choose` to one of the search's setters, which reads the
 * list again from its first page. The Ionic hooks tell the search when it is on show, and the page
 * also serves as host for calls and directions.
 */
import { Component, computed, inject } from '@angular/core';
import type { RefresherCustomEvent, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { locationOutline, search, searchOutline, timeOutline } from 'ionicons/icons';
import { Choices } from '../../core/choices.service';
import { CountryService } from '../../core/country.service';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { Dialer } from '../../device/dialer';
import { DeviceStore } from '../../device/store';
import { DirectionsService } from '../../doctors/directions.service';
import type { PharmacyHost, PharmacyLocation } from '../../records/pharmacy';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { ScrollVanishDirective } from '../../ui/bars/scroll-vanish.directive';
import { PlaceStripComponent } from '../../ui/fields/place-strip/place-strip.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { PharmaciesComponent } from '../pharmacies/pharmacies.component';
import { pharmacyTypes } from '../pharmacy-texts';
import { PharmacySearch, served } from './pharmacy-search';

/** Finds pharmacies around the phone or in a town, a page as well as a panel. */
@Component({
  selector: 'app-pharmacie',
  imports: [
    EmptyStateComponent,
    IonButton,
    IonContent,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    PageHeaderComponent,
    PharmaciesComponent,
    PlaceStripComponent,
    ScrollVanishDirective,
  ],
  providers: [PharmacySearch],
  templateUrl: './pharmacie.page.html',
  styleUrl: './pharmacie.page.css',
})
export class PharmaciePage implements PharmacyHost, ViewWillEnter, ViewWillLeave {
  private readonly choices = inject(Choices);
  private readonly device = inject(DeviceStore);
  private readonly dialer = inject(Dialer);
  private readonly directions = inject(DirectionsService);
  private readonly requests = inject(Requests);
  /**
   * The filter offers just the countries that the search serves, though the app may know more.
   */
  private readonly countries = inject(CountryService).pays.filter(({ id }) => served.includes(id));
  /** One choice at a time. */
  private readonly choosing = underWay();
  protected readonly panels = inject(Panels);
  protected readonly local = inject(LanguageService).local;

  protected readonly texts = texts('Pharmacie');
  private readonly controls = texts('controls');
  protected readonly places = texts('gouv');
  protected readonly labels = texts('labels');
  protected readonly searchTexts = texts('searching');
  protected readonly doctorTexts = texts('user-doc');
  protected readonly icons = { locationOutline, search, searchOutline, timeOutline };

  protected readonly search = inject(PharmacySearch);
  protected readonly country = computed(() => this.countries.find(({ id }) => id === this.search.filters().country));
  protected readonly type = computed(() => pharmacyTypes.find(({ val }) => val === this.search.filters().type));
  /**
   * A chosen governorate comes first, by its name in the current language. Without one the label
   * says "around" once a position is known, and otherwise asks for a town.
   */
  protected readonly place = computed(() => {
    const { place } = this.search.filters();
    return place ? this.local(place, 'locname') : this.search.position() ? this.places().Autour : this.texts().Ville;
  });
  protected readonly delegations = computed(() =>
    this.search.delegations().map((place) => ({ id: place.id_location, name: this.local(place, 'locname') })),
  );

  /**
   * Ionic may keep the page alive behind others, so this runs on each return to it and not just
   * once, as ngOnInit would.
   */
  ionViewWillEnter(): void {
    void this.search.enter();
  }

  ionViewWillLeave(): void {
    this.search.leave();
  }

  /**
   * The spinner stays until the new position, where one is used, and the pages already read are
   * in.
   */
  protected async doRefresh({ target }: RefresherCustomEvent): Promise<void> {
    await this.search.refresh();
    await target.complete();
  }

  protected async chooseType(): Promise<void> {
    // The empty value stands for all types, since an option needs a string and the filter's own
    // "none" is null.
    const options = [
      { value: '', label: this.texts().type_tous },
      ...pharmacyTypes.map(({ val, text }) => ({ value: val, label: this.texts()[text] })),
    ];
    const chosen = await this.choose(this.texts().titrePopoverType, options, this.type()?.val ?? '');
    // Only undefined means that nothing was chosen. A plain truth test would drop the empty value,
    // and nobody could go back to all types: '' finds no type and so sets null, while 'N' sets
    // 'N'.
    if (chosen !== undefined) await this.search.setType(pharmacyTypes.find(({ val }) => val === chosen)?.val ?? null);
  }

  protected async choosePlace(): Promise<void> {
    // The list may not have come when the bar is tapped, so it is asked for again and awaited. If
    // that fails it is empty, and the place around the phone is the one option left.
    const places = this.search.governorates().length ? this.search.governorates() : await this.search.getGovernorates();
    const options = places.map((place) => ({ value: place.id_location, label: this.local(place, 'locname') }));
    // Marks the governorate, else "around" if the position is known. With neither, nothing is
    // marked.
    const now = this.search.filters().place?.id_location ?? (this.search.position() && 'gps');
    const chosen = await this.choose(this.texts().titrePopoverVille, [{ value: 'gps', label: this.places().Autour }, ...options], now);
    // 'gps' matches no governorate, so `place` stays undefined for it as well as for a dialog left
    // without a choice. The next line tells the two apart before anything is stored.
    const place = places.find(({ id_location }) => id_location === chosen);
    if (!chosen) return;
    const entry = place ? `${place.id_location},${place.locname}` : 'gps';
    // The places chosen are remembered as text such as '1,Tunis' or 'gps'. The Set keeps a
    // repeated place once, where it first stood.
    void this.device.update('hisPharmacie', (old) => [...new Set([...(old ?? []), entry])]);
    // Whoever asks for the pharmacies around him gets an explanation if the position is refused,
    // unlike on entering the page.
    await (place ? this.search.setGovernorate(place) : this.search.setAround({ quiet: false }));
  }

  protected async chooseCountry(): Promise<void> {
    const options = this.countries.map((country) => ({ value: country.id, label: this.local(country, 'name') }));
    const chosen = await this.choose(this.texts().titrePopoverPays, options, this.country()?.id);
    // A new country also clears place, delegation and type, even when it is the one already shown.
    if (chosen) await this.search.setCountry(chosen);
  }

  private choose(title: string, options: { value: string; label: string }[], chosen?: string | null): Promise<string | undefined> {
    return this.choosing.run(() =>
      this.choices.one({
        title,
        text: this.texts().popoverchoix,
        options,
        chosen,
        yes: this.controls().valider,
        no: this.controls().annuler,
      }),
    );
  }

  OpenMap(location: PharmacyLocation, event: Event): void {
    // Keeps the tap from also setting off handlers on the elements around the button.
    event.stopPropagation();
    void this.directions.checkGPSPermission(location, { from: this.search.position(), anyway: true });
  }

  CallNumber(phone: string, id: string, event: Event): void {
    event.stopPropagation();
    // Not awaited, so the call doesn't wait for the server to note it.
    void this.requests.write('pharmacy/', { id, action: 'view' }, { quiet: true });
    this.dialer.call(phone);
  }
}
