/*
 * Lists doctors page by page and searches them by a typed keyword. The list asks getDoc for each
 * page, and getDoc reads the current search text at that moment, so text and list stay in step as
 * long as the text is set before the list restarts. The search bar waits for 300 ms without typing
 * before it reports, which spares a request per letter. Tapping a card opens that doctor's
 * profile.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { medkitOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { Requests } from '../../core/requests.service';
import { DoctorCardSkeletonComponent } from '../../doctors/doctor-card-skeleton.component';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { DoctorListRecord } from '../../records/doctor-search';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { TelemedDoctorComponent } from './telemed-doctor.component';

/** The doctors who offer teleconsultation. */
@Component({
  selector: 'app-user-telemed-doctors',
  imports: [
    DoctorCardSkeletonComponent,
    EmptyStateComponent,
    IonContent,
    IonSearchbar,
    PagedListComponent,
    PageHeaderComponent,
    SearchNameDirective,
    TelemedDoctorComponent,
  ],
  template: `
    <app-page-header picture="assets/accueil/doctors.svg" [title]="title()">
      <ion-searchbar below [placeholder]="texts().search" [debounce]="300" (ionInput)="search($event.detail.value ?? '')" />
    </app-page-header>
    <ion-content>
      <div class="column">
        <app-paged-list [list]="doctors">
          @for (doctor of doctors.rows(); track doctor.id) {
            <app-telemed-doctor [doctor]="doctor" (details)="goToDetais(doctor)" />
          }
          <div skeleton class="waiting">
            @for (row of [1, 2, 3, 4]; track row) {
              <app-doctor-card-skeleton />
            }
          </div>
          <app-empty-state [icon]="icon" [title]="texts().aucun" />
        </app-paged-list>
      </div>
    </ion-content>
  `,
  styles: `
    .waiting {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
    }
  `,
})
export class UserTelemedDoctorsPage {
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);
  protected readonly texts = texts('speciality');
  private readonly menu = texts('telemedMenu');
  /**
   * The heading is put together from two menu texts and follows a change of language.
   */
  protected readonly title = computed(() => [this.menu().Trouver, this.menu().Medecin].join(' '));
  protected readonly icon = medkitOutline;
  /**
   * The text of the current search; later pages are asked for with it as well.
   */
  private readonly txt = signal('');
  /**
   * The callback runs later than this line, so it can use the text and the request service of the
   * finished page.
   */
  protected readonly doctors = new PagedList<DoctorListRecord>((page) => this.getDoc(page), { pageSize: 10 });

  constructor() {
    // The first page, with no keyword yet.
    void this.doctors.restart();
  }

  private getDoc(page: number): Promise<DoctorListRecord[]> {
    // An empty text becomes undefined instead of being passed on as an empty keyword. Typing "ben"
    // gives keyword "ben", and clearing the bar gives undefined again.
    return this.requests.list('doctors/', { view: 'doc', has_telemed: '1', page, keyword: this.txt() || undefined }, { under: 'doctors' });
  }

  protected search(text: string): void {
    // Must come before the restart: getDoc takes the keyword from this signal, and the other order
    // could fetch the first page for the previous text.
    this.txt.set(text);
    void this.doctors.restart();
  }

  /** The patient came for a teleconsultation: the profile books one. */
  protected goToDetais(doctor: DoctorListRecord): void {
    void this.profiles.open(doctor, { type: 1 });
  }
}
