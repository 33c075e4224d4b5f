/*
 * Shows the favourites kept on the device under up to three tabs, one for each kind that has
 * entries. Live values from the device store feed three filtered lists; from these come the
 * visible tabs and, together with the last chosen id, the index of the selected one. Nothing here
 * writes to the stored lists: a change made elsewhere arrives through the signals and may add or
 * remove a tab. Opening an entry is handed to the profile service or to the panels.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { heartOutline, locationOutline } from 'ionicons/icons';
import { listOf } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { DeviceStore } from '../../device/store';
import { doctorPicture } from '../../doctors/doctor-picture';
import { doctorPlace } from '../../doctors/doctor-place';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { MagazineCategories } from '../../magazine/magazine-categories.service';
import { MedicineCardComponent } from '../../medicines/medicine-card/medicine-card.component';
import type { PicturedArticle } from '../../records/article';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { PharmaceuticalRecord } from '../../records/pharmaceutical';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { SwipePanelsDirective } from '../../ui/panels/swipe-panels.directive';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

/**
 * The order counts twice: it is the sequence of the tabs, and `selected` uses it to find the
 * neighbour of a tab that has gone. The literal types make the compiler ask for an icon for each
 * id.
 */
const order = ['Medecins', 'Medicaments', 'Magazine'] as const;
type TabId = (typeof order)[number];
const tabIcons: Record<TabId, string> = {
  Medecins: 'assets/accueil/doctors.svg',
  Medicaments: 'assets/accueil/medicament.svg',
  Magazine: 'assets/accueil/magazine.svg',
};

/** The doctors, medications and articles that were marked on this phone. */
@Component({
  selector: 'app-user-favoris',
  imports: [
    EmptyStateComponent,
    FallbackPictureDirective,
    IonContent,
    IonFooter,
    IonIcon,
    MedicineCardComponent,
    PageHeaderComponent,
    SwipePanelsDirective,
    TabsComponent,
  ],
  templateUrl: './user-favoris.page.html',
  styleUrls: ['../../ui/panels/swipe-panels.css', './user-favoris.page.css'],
})
export class UserFavorisPage {
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  private readonly profiles = inject(DoctorProfiles);

  protected readonly texts = texts('Favoris');
  private readonly menu = texts('menu');
  protected readonly local = this.language.local;
  protected readonly icons = { heartOutline, locationOutline };
  /**
   * A list is undefined until the store has been read, and `known` rests on that. With a default
   * of [] the page could not tell "no favourites" from "not read yet".
   */
  private readonly kept = {
    doctors: this.device.live('docFavoris'),
    medicines: this.device.live('medFavoris'),
    articles: this.device.live('magFavoris'),
  };
  // Older releases may have left anything there: what has no name is no favourite.
  protected readonly doctors = computed(() => listOf<DoctorDetailsRecord>(this.kept.doctors()).filter(({ id, name }) => id && name));
  /**
   * An entry dropped here does not count for the tabs either: if no medicine has a name, the whole
   * tab stays away.
   */
  protected readonly medicaments = computed(() => listOf<PharmaceuticalRecord>(this.kept.medicines()).filter(({ name }) => name));
  protected readonly magazine = computed(() => listOf<PicturedArticle>(this.kept.articles()).filter(({ title }) => title));
  /** The phone's lists have been read. */
  protected readonly known = computed(() => Object.values(this.kept).every((list) => list() !== undefined));

  /**
   * With two doctors, no medicine and one article this gives Medecins and Magazine. Index 1 then
   * means Magazine, so a tab's position has to be read against this list and not against `order`.
   */
  private readonly shown = computed(() => {
    const lists = { Medecins: this.doctors(), Medicaments: this.medicaments(), Magazine: this.magazine() };
    return order.filter((id) => lists[id].length);
  });
  protected readonly tabs = computed(() => this.shown().map((id) => ({ id, name: this.menu()[id], icon: tabIcons[id] })));
  /**
   * Keeps the id and not the index, because indexes shift as tabs come and go. It may name a tab
   * that is not shown, as it does at the start when there are no doctors; `selected` settles that.
   */
  protected readonly chosen = signal<TabId>('Medecins');
  /** A tab that has lost its last entry gives way to its neighbour. */
  protected readonly selected = computed(() => {
    // Looks for the first visible tab at or after the chosen one. If Medecins is chosen but empty,
    // Medicaments takes over at index 0, or Magazine if there are no medicines either.
    const next = this.shown().findIndex((id) => order.indexOf(id) >= order.indexOf(this.chosen()));
    // Nothing at or after the chosen tab means falling back to the last one: with Magazine chosen
    // and the two others left, 2 - 1 gives index 1. With no tabs at all the result is -1, which
    // callers have to expect.
    return next < 0 ? this.shown().length - 1 : next;
  });

  constructor() {
    void inject(MagazineCategories).load();
  }

  protected picture(doctor: DoctorDetailsRecord): string {
    return doctorPicture(doctor.img);
  }

  protected place(doctor: DoctorDetailsRecord): string {
    return doctorPlace(doctor, this.language);
  }

  protected swipeTo(index: number): void {
    // The index counts among the visible tabs. One outside their range finds no id, and the choice
    // stays as it was.
    const id = this.shown()[index];
    if (id) this.chosen.set(id);
  }

  protected async goToDetais(doctor: DoctorDetailsRecord): Promise<void> {
    // The whole stored record is handed over, not just its id.
    await this.profiles.open(doctor);
  }

  protected async goTofiche(medicine: PharmaceuticalRecord): Promise<void> {
    await this.panels.medicine(medicine);
  }

  protected async goToArticle(article: PicturedArticle): Promise<void> {
    await this.panels.article(article);
  }
}
