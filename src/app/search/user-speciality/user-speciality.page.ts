/*
 * Shows the specialities as tiles and leads from a tapped one towards its doctors. The tiles are
 * the app's own table narrowed to what the country offers, read on each entry and after each
 * change of country. One signal marks the tapped tile while the way onward is being found, and
 * followed doctors are shown to whoever is signed in.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { ellipsisHorizontal, medkitOutline } from 'ionicons/icons';
import { CountryService } from '../../core/country.service';
import { DataFiles } from '../../core/data-files.service';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { Session } from '../../core/session.service';
import { DeviceStore } from '../../device/store';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { VantulinkThumbnailComponent } from '../../follow/vantulink-thumbnail/vantulink-thumbnail.component';
import type { SpecialityItem } from '../../records/doctor-search';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SearchButtonComponent } from '../../ui/fields/search-button/search-button.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { breakable } from '../breakable';
import { DoctorSearchService } from '../doctor-search.service';

/** Where the search for a doctor begins: the specialities that the country offers. */
@Component({
  selector: 'app-user-speciality',
  imports: [
    EmptyStateComponent,
    FallbackPictureDirective,
    FloatingButtonComponent,
    IonContent,
    IonSpinner,
    LoadFailedComponent,
    PageHeaderComponent,
    SearchButtonComponent,
    VantulinkThumbnailComponent,
  ],
  templateUrl: './user-speciality.page.html',
  styleUrl: './user-speciality.page.css',
})
export class UserSpecialityPage implements ViewWillEnter {
  private readonly auth = inject(Session);
  private readonly vantuLink = inject(VantuLinkService);
  private readonly dataFiles = inject(DataFiles);
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorSearchService);
  private readonly language = inject(LanguageService);
  protected readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);

  protected readonly texts = texts('speciality');
  protected readonly searching = texts('searching');
  protected readonly local = this.language.local;
  protected readonly dir = this.language.direction;
  /** Whoever comes back finds the tiles where they were. */
  protected readonly recents = new Reading<SpecialityItem[]>();
  /** The tapped tile, until the next screen opens. */
  protected readonly selected = signal<string | null>(null);
  /**
   * Empties itself on signing out, even if the service still holds the former list, because both
   * signals are read here.
   */
  protected readonly mydoctors = computed(() => (this.auth.isAuthenticated() ? this.vantuLink.favorisList() : []));
  /** Grey tiles, until it is known which there are. */
  protected readonly waiting = Array.from({ length: 24 });
  protected readonly breakable = breakable;
  protected readonly icons = { ellipsisHorizontal, medkitOutline };

  constructor() {
    // The old value is cleared first, so that tiles of the former country cannot be tapped while
    // the new ones load. An ordinary entry skips this step and keeps the tiles on screen. The
    // callback does not ask whether the page is in front, so a return finds the right country's
    // tiles.
    inject(CountryService).whenChanged(() => {
      this.recents.value.set(undefined);
      this.getSpecialities();
    });
  }

  ionViewWillEnter(): void {
    // After a successful tap the mark is left standing, so it has to be removed here when somebody
    // comes back.
    this.selected.set(null);
    this.getSpecialities();
  }

  protected getSpecialities(): void {
    void this.recents.read(this.offered());
  }

  /** Those that the country has doctors for, in the order of the app's own table. */
  private async offered(): Promise<SpecialityItem[]> {
    const [offered, table] = await Promise.all([this.doctors.specialities(), this.dataFiles.getSpecialities()]);
    // Only the ids of the offer are used; order and content come from the table. If 3 and 1 are
    // offered and the table runs 1, 2, 3, the tiles are 1 and 3. An offered id that the table
    // lacks gets no tile.
    const ids = new Set(offered.map(({ id }) => id));
    return table.filter(({ id }) => ids.has(id));
  }

  /**
   * Marks the tile at once, before anything is awaited, so the tap is answered immediately.
   * Storing the speciality runs alongside and does not hold up the way to the doctors.
   */
  protected async toDoctors(item: SpecialityItem): Promise<void> {
    this.selected.set(item.id);
    void this.device.set('speciality', item);
    // The status bar has said what went wrong; another tap starts over.
    const led = await this.doctors.toDoctors(item).catch(() => false);
    // Another tile may have been tapped during the wait. If 29 fails after 12 was tapped, the mark
    // stays on 12, because only the tap that still owns it may clear it.
    if (!led && this.selected() === item.id) this.selected.set(null);
  }

  protected more(): void {
    void this.popUps.modal(() => import('../more-specialities/more-specialities.component').then((m) => m.MoreSpecialitiesComponent));
  }
}
