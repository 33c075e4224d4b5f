/*
 * Lists the governorates offered for a speciality and leads on to the doctors, either of a chosen
 * one or around the phone. The list is read on each entry, and again when the parameters or the
 * country change while the page is on show. A choice travels as a JSON place in the address, where
 * the id '0' stands for the surroundings of the phone.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { chevronForward, locate, medkitOutline } from 'ionicons/icons';
import { CountryService } from '../../core/country.service';
import { FirstScreen } from '../../core/first-screen.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { DeviceStore } from '../../device/store';
import type { LocationRecord } from '../../records/doctor-search';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorSearchService } from '../doctor-search.service';
import { RecentChoices } from '../recent-choices.service';

/** Where to look for doctors of a speciality: a governorate, or around the phone. */
@Component({
  selector: 'app-user-gouv',
  imports: [EmptyStateComponent, IonButton, IonContent, IonIcon, LoadFailedComponent, PageHeaderComponent, SkeletonListComponent],
  templateUrl: './user-gouv.page.html',
  styleUrl: './user-gouv.page.css',
})
export class UserGouvPage implements ViewWillEnter, ViewWillLeave {
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorSearchService);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly recent = inject(RecentChoices);
  /**
   * Keeps changes of address or country from reading the list while the page is not in front; the
   * next entry reads it anyway.
   */
  private shown = false;

  protected readonly countries = inject(CountryService);
  protected readonly local = inject(LanguageService).local;
  protected readonly texts = texts('gouv');
  protected readonly searching = texts('searching');
  protected readonly labels = texts('labels');
  protected readonly spec = signal('');
  protected readonly name = signal('');
  protected readonly icon = signal<string | null>(null);
  /** Places that were chosen before come first, the newest of them at the top. */
  protected readonly gouvernorats = new Reading<LocationRecord[]>();
  protected readonly icons = { chevronForward, locate, medkitOutline };

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((params) => {
        // The parameters are stored before the list is read, because the request depends on the
        // speciality. The first ones arrive while the page is not yet shown, so entering it does
        // the first read.
        this.spec.set(params.get('id') ?? '');
        this.name.set(params.get('name') ?? '');
        this.icon.set(params.get('icon'));
        if (this.shown) this.getLocation();
      });
    this.countries.whenChanged(() => this.shown && this.getLocation());
  }

  ionViewWillEnter(): void {
    this.shown = true;
    this.getLocation();
  }

  ionViewWillLeave(): void {
    this.shown = false;
    this.gouvernorats.drop();
  }

  protected getLocation(): void {
    void this.gouvernorats.read(this.places());
  }

  /**
   * Both sources are awaited together, because the order of the list depends on the history as
   * much as on the offer. The parent '0' asks for the top level, the governorates.
   */
  private async places(): Promise<LocationRecord[]> {
    const [offered, history] = await Promise.all([this.doctors.places('0', this.spec()), this.recent.read('villes')]);
    // The history may hold places of another country, or ones not offered for this speciality.
    // Such entries are left out here but stay stored.
    const chosen = history.filter(({ id }) => offered.some(({ id_location }) => id_location === id)).map(({ data }) => data);
    // With Tunis and Sousse offered and Sousse in the history, the result is Sousse, Tunis: the
    // second part skips what the first already has.
    return [...chosen, ...offered.filter((place) => !chosen.some(({ id_location }) => id_location === place.id_location))];
  }

  /**
   * Neither write is awaited, so the list of doctors opens without waiting for storage. The
   * address carries the place, and the next screen does not depend on what was stored.
   */
  protected goTo(place: LocationRecord): void {
    void this.recent.add('villes', { id: place.id_location, data: place });
    const ville = JSON.stringify(place);
    void this.device.set('gouv', ville);
    this.openDoctors(ville);
  }

  /**
   * DoctorResults turns near-me mode on when it sees the id '0'. This entry is no real place, so
   * it is not added to the history, where it would otherwise compete with governorates.
   */
  protected goToAutore(): void {
    this.openDoctors(
      JSON.stringify({
        id_location: '0',
        id_speciality: this.spec(),
        name: 'Ville',
        name_ar: 'بالقرب مني',
        parent: '0',
      } satisfies LocationRecord),
    );
  }

  /** The list takes the place of this screen: from there one goes back to the specialities, whichever way one came. */
  private openDoctors(ville: string): void {
    void this.navigation.navigateForward('/user-doctor', {
      replaceUrl: true,
      queryParams: { id: this.spec(), name: this.name(), icon: this.icon(), ville },
    });
  }

  protected async setPays(event?: Event): Promise<void> {
    // The outcome of the popover is not used here. A newly chosen country reaches the list through
    // the whenChanged callback in the constructor.
    await this.popUps.popover(
      () => import('../../ui/fields/pays-pop/pays-pop.component').then((m) => m.PaysPopComponent),
      { data: this.countries.pays },
      { event },
    );
  }

  protected back(): void {
    void this.firstScreen.backTo('/user-speciality');
  }
}
