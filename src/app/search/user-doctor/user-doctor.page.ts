/*
 * Joins the address, the doctor list and the screen's visibility. The query parameters are stored
 * as they arrive, but the search starts only on entering the page, or when they change while it is
 * on show. DoctorResults does the asking and keeps filters, delegation and position; this class
 * decides when it begins, restarts or renews, and sends the visitor elsewhere when a place or
 * speciality is lacking.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ParamMap } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { funnelOutline, locate, locationOutline, medkitOutline, search } from 'ionicons/icons';
import { comesBackLater } from '../../core/comes-back';
import { CountryService } from '../../core/country.service';
import { FirstScreen } from '../../core/first-screen.service';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { OpenPopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { DoctorCardComponent } from '../../doctors/doctor-card.component';
import { DoctorCardSkeletonComponent } from '../../doctors/doctor-card-skeleton.component';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { VantulinkThumbnailComponent } from '../../follow/vantulink-thumbnail/vantulink-thumbnail.component';
import type { DoctorListRecord, LocationRecord } from '../../records/doctor-search';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { PlaceStripComponent } from '../../ui/fields/place-strip/place-strip.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { readPlace } from '../doctor-search.service';
import { DoctorResults } from './doctor-results';

/** The doctors of a speciality, in a governorate or around the phone. */
@Component({
  selector: 'app-user-doctor',
  imports: [
    DoctorCardComponent,
    DoctorCardSkeletonComponent,
    EmptyStateComponent,
    FloatingButtonComponent,
    IonButton,
    IonContent,
    IonIcon,
    PagedListComponent,
    PageHeaderComponent,
    PlaceStripComponent,
    VantulinkThumbnailComponent,
  ],
  providers: [DoctorResults],
  templateUrl: './user-doctor.page.html',
  styleUrl: './user-doctor.page.css',
})
export class UserDoctorPage implements ViewWillEnter, ViewWillLeave {
  private readonly auth = inject(Session);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly countries = inject(CountryService);
  private readonly firstScreen = inject(FirstScreen);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly profiles = inject(DoctorProfiles);
  protected readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  /**
   * True between entering and leaving. The country, come-back and parameter callbacks outlive a
   * visit, and this flag keeps them from loading or navigating while another page is in front.
   */
  private shown = false;
  /**
   * Kept so that leaving the page can close the filter pane with it.
   */
  private pane: OpenPopUp<unknown> | null = null;

  protected readonly texts = texts('user-doc');
  protected readonly specialities = texts('speciality');
  /** The Arabic table has the words of the empty list in this section only. */
  protected readonly emptyTexts = texts('gouv');
  protected readonly searchTexts = texts('searching');
  protected readonly local = this.language.local;
  protected readonly dir = this.language.direction;
  protected readonly icons = { funnelOutline, locate, locationOutline, medkitOutline, search };

  protected readonly spec = signal('');
  protected readonly name = signal('');
  protected readonly gouv = signal<LocationRecord | null>(null);
  private icon: string | null = null;
  private search: string | null = null;

  /**
   * Provided by this component, so each page instance has its own filters and list. It must stay
   * above the fields that read it while they are initialised, such as list.
   */
  protected readonly results = inject(DoctorResults);
  protected readonly list = this.results.list;
  protected readonly chips = computed(() => this.results.deleg().map((chip) => ({ id: chip.id_location, name: this.local(chip, 'name') })));
  /**
   * Followed doctors of this speciality only. The id is turned into a string because spec comes
   * from the address as text; without that a numeric 29 would not equal '29'.
   */
  protected readonly mydoctors = computed(() =>
    this.auth.isAuthenticated() ? this.vantuLink.favorisList().filter(({ id_speciality }) => String(id_speciality) === this.spec()) : [],
  );

  /** Where the doctors are: near the phone, in the governorate, or anywhere in the country when the position was refused. */
  protected readonly ville = computed(() => {
    // In near-me mode this is empty until the phone's place has a name. A refused position
    // switches autore off while the id is still '0', and then the country's own ville is shown. A
    // governorate such as Tunis shows its own name.
    const gouv = this.gouv();
    if (this.results.autore()) return this.results.located();
    const place = gouv?.id_location === '0' ? this.countries.ville() : gouv;
    return this.local<Pick<LocationRecord, 'name' | 'name_ar'>>(place, 'name');
  });

  /**
   * Around the phone a restart is enough after a change of country, since the first page reads the
   * country afresh. A governorate belongs to the former country, so there a new place has to be
   * chosen.
   */
  constructor() {
    // Another country has other places.
    this.countries.whenChanged(() => this.shown && (this.results.autore() ? this.list.restart() : this.goTolocation()));
    // Practices have opened and closed meanwhile.
    comesBackLater().subscribe(() => this.shown && void this.results.renew());
    // The current parameters arrive during this subscription, before the page is entered, so take
    // only stores them then and ionViewWillEnter starts the search.
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((params) => this.take(params));
  }

  private take(params: ParamMap): void {
    // Must be read before the signals are set, or there would be nothing to compare with. It
    // covers speciality, place and search words: going from id 29 to 30 begins a new search, while
    // another name or icon alone leaves the list as it is.
    const query = () => JSON.stringify([this.spec(), this.gouv(), this.search]);
    const before = query();
    const gouv = readPlace(params.get('ville'));
    this.spec.set(params.get('id') ?? '');
    this.name.set(params.get('name') ?? '');
    // Stamps the place with the speciality set just above, because remembered delegations are
    // matched on both parent and id_speciality. A missing place stays null.
    this.gouv.set(gouv && { ...gouv, id_speciality: this.spec() });
    this.icon = params.get('icon');
    // An empty parameter counts as none, so '' and an absent search do not look like different
    // queries.
    this.search = params.get('search') || null;
    // A navigation to this page while it is on show brings no entry event.
    if (this.shown && query() !== before) this.begin();
  }

  /**
   * Each entry begins the query anew: position and delegation are forgotten, whereas the filter
   * ticks stay.
   */
  ionViewWillEnter(): void {
    this.shown = true;
    this.begin();
  }

  ionViewWillLeave(): void {
    this.shown = false;
    this.list.drop();
    void this.pane?.close();
  }

  /**
   * With a place the search starts, with only a speciality the place is asked for, and with
   * neither the specialities come up.
   */
  private begin(): void {
    const gouv = this.gouv();
    if (gouv) void this.results.begin({ spec: this.spec(), gouv, search: this.search });
    // Without a place there is nothing to come back to.
    else if (this.spec()) void this.navigation.navigateRoot('/user-gouv', this.query());
    else void this.navigation.navigateRoot('/user-speciality');
  }

  /**
   * Hands over the live results rather than a set of values, so a tick acts on the list behind
   * while the pane is still open.
   */
  protected async showOption(): Promise<void> {
    this.pane = await this.popUps.modal(
      () => import('./filter-pane.component').then((m) => m.FilterPaneComponent),
      { filters: this.results },
      { cssClass: 'sheet', breakpoints: [0, 1], initialBreakpoint: 1 },
    );
  }

  /** Opens a profile: on its presentation (0) or on its free times (1). */
  protected goToDetais(doctor: DoctorListRecord, index: 0 | 1): void {
    // The panel is given just the id, the name and the index, so the record already at hand is
    // passed on beforehand.
    this.profiles.introduce(doctor);
    void this.panels.doctor(doctor.id, { name: this.name(), index });
  }

  protected toSpecialities(): void {
    void this.firstScreen.backTo('/user-speciality');
  }

  /**
   * Goes forward, unlike the redirect in begin, so this list remains beneath the screen where a
   * place is chosen.
   */
  protected goTolocation(): void {
    void this.navigation.navigateForward('/user-gouv', this.query());
  }

  /**
   * Leaves out the place, which is about to be chosen, and the search words, which therefore do
   * not carry over to the next list.
   */
  private query() {
    return { queryParams: { id: this.spec(), name: this.name(), icon: this.icon } };
  }
}
