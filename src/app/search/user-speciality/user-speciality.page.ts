import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { ellipsisHorizontal, medkitOutline } from 'ionicons/icons';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SearchButtonComponent } from '../../ui/fields/search-button/search-button.component';
import { VantulinkThumbnailComponent } from '../../follow/vantulink-thumbnail/vantulink-thumbnail.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { DeviceStore } from '../../device/store';
import type { SpecialityItem } from '../../records/doctor-search';
import { DataFiles } from '../../core/data-files.service';
import { DoctorSearchService } from '../doctor-search.service';
import { LanguageService, texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StoreService } from '../../core/store.service';
import { breakable } from '../breakable';

/** Where the search for a doctor begins: the specialities that the country offers. */
@Component({
  selector: 'app-user-speciality',
  imports: [EmptyStateComponent, FallbackPictureDirective, FloatingButtonComponent, IonContent, IonProgressBar, IonSpinner, LoadFailedComponent, PageHeaderComponent, SearchButtonComponent, VantulinkThumbnailComponent],
  templateUrl: './user-speciality.page.html',
  styleUrl: './user-speciality.page.css',
})
export class UserSpecialityPage implements ViewWillEnter {
  private readonly auth = inject(Session);
  private readonly bus = inject(StoreService);
  private readonly dataFiles = inject(DataFiles);
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorSearchService);
  private readonly language = inject(LanguageService);
  private readonly popUps = inject(PopUps);
  private readonly latest = new Latest();
  private mycountry = '';

  protected readonly texts = texts('speciality');
  protected readonly emptyTexts = texts('gouv');
  protected readonly local = this.language.local;
  protected readonly dir = this.language.direction;
  protected readonly recents = signal<SpecialityItem[]>([]);
  /** False while the grid is being built. */
  protected readonly data = signal(false);
  protected readonly failed = signal(false);
  /** The tapped tile, until the next screen opens. */
  protected readonly selected = signal<string | null>(null);
  protected readonly mydoctors = computed(() => (this.auth.isAuthenticated() ? this.bus.favorisList.value : []));
  protected readonly breakable = breakable;
  protected readonly icons = { ellipsisHorizontal, medkitOutline };

  constructor() {
    // The side menu can change the country over the open grid.
    effect(() => {
      const country = this.bus.Country();
      if (this.mycountry && country && country !== this.mycountry) void untracked(() => this.getSpecialities());
    });
  }

  ionViewWillEnter(): void {
    this.selected.set(null);
    void this.getSpecialities();
  }

  protected async getSpecialities(): Promise<void> {
    const current = this.latest.start();
    this.data.set(false);
    this.failed.set(false);
    try {
      const country = await this.doctors.country();
      // Whoever comes back finds the tiles where they were.
      if (country !== this.mycountry) this.recents.set([]);
      this.mycountry = country;
      const [offered, table] = await Promise.all([this.doctors.specialities(country), this.dataFiles.getSpecialities()]);
      if (!current()) return;
      const ids = new Set(offered.map(({ id }) => id));
      this.recents.set(table.filter(({ id }) => ids.has(id)));
      this.data.set(true);
    } catch {
      if (current()) this.failed.set(true);
    }
  }

  protected async toDoctors(item: SpecialityItem): Promise<void> {
    this.selected.set(item.id);
    void this.device.set('speciality', item);
    try {
      await this.doctors.toDoctors(item);
    } catch {
      // The status bar has said it; another tap starts over.
      this.selected.set(null);
    }
  }

  protected settosearch(): void {
    void this.popUps.modal(() => import('../searching/searching.component').then((m) => m.SearchingComponent), { from: 'doctor' });
  }

  protected more(): void {
    void this.popUps.modal(() => import('../more-specialities/more-specialities.component').then((m) => m.MoreSpecialitiesComponent));
  }

}
