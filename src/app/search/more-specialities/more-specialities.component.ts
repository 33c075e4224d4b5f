import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { chevronDown, searchOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import type { SpecialityItem } from '../../records/doctor-search';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { FirstRowDirective } from '../../ui/lists/first-row.directive';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorSearchService } from '../doctor-search.service';
import { foundSpecialities, letterGroups } from './speciality-list';

/** Every speciality that has doctors in the country. A pick goes back to the opener (`search`), or on to its doctors. */
@Component({
  selector: 'app-more-specialities',
  imports: [
    EmptyStateComponent,
    FirstRowDirective,
    IonContent,
    IonHeader,
    IonIcon,
    IonProgressBar,
    IonSearchbar,
    IonToolbar,
    LoadFailedComponent,
    SearchNameDirective,
    SkeletonListComponent,
  ],
  template: `
    <h1 class="unseen">{{ texts().spe }}</h1>
    <ion-header>
      <ion-toolbar>
        <button type="button" class="plain down" (click)="popUp.close()" [attr.aria-label]="controls().fermer"
          ><ion-icon [icon]="down"
        /></button>
        <ion-searchbar [placeholder]="texts().DerDen" [debounce]="0" (ionInput)="term.set($event.detail.value ?? '')" />
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (specialities.failed()) {
        <app-load-failed (again)="getSpecialities()" />
      } @else if (leading()) {
        <ion-progress-bar type="indeterminate" />
      }
      <div class="column" [inert]="leading()" [appFirstRow]="term()">
        @if (found().length) {
          @for (group of groups(); track group.letter) {
            @if (group.letter) {
              <h2>{{ group.letter }}</h2>
            }
            <ul class="card">
              @for (item of group.items; track item.id) {
                <li
                  ><button type="button" class="plain" (click)="search() ? popUp.close(item) : toDoctors(item)">{{
                    local(item, 'name')
                  }}</button></li
                >
              }
            </ul>
          }
        } @else if (specialities.value()) {
          <app-empty-state [icon]="icon" [title]="searching().aucun" />
        } @else if (specialities.busy()) {
          <app-skeleton-list class="card" [lines]="true" [rows]="10" />
        }
      </div>
    </ion-content>
  `,
  styles: `
    .down {
      display: block;
      inline-size: 100%;
      color: var(--vantu-ink-soft);
      font-size: 26px;
      text-align: center;
    }
    .column {
      gap: var(--space-2);
    }
    h2 {
      padding-inline: var(--space-4);
      color: var(--vantu-accent);
    }
    ul {
      margin: 0;
      padding-block: var(--space-1);
      list-style: none;
    }
    li + li {
      border-block-start: 1px solid var(--vantu-line);
    }
    li button {
      inline-size: 100%;
      min-block-size: 56px;
      font-size: 1.0625rem;
    }
  `,
})
export class MoreSpecialitiesComponent {
  private readonly device = inject(DeviceStore);
  private readonly doctors = inject(DoctorSearchService);
  readonly popUp = inject<PopUp<SpecialityItem>>(PopUp);

  readonly search = input(false);
  protected readonly texts = texts('speciality');
  protected readonly controls = texts('controls');
  protected readonly local = inject(LanguageService).local;
  protected readonly arabic = inject(LanguageService).arabic;
  /** The specialities, in the server's order. */
  protected readonly specialities = new Reading<SpecialityItem[]>();
  protected readonly term = signal('');
  /** A pick is on its way to its doctors. */
  protected readonly leading = underWay();
  /**
   * Empty until the reading has a value, so the template looks at `specialities.value()` next:
   * with a value nothing matched and the empty state shows, without one the skeleton does while
   * the reading is busy. The text is trimmed for French names only; in Arabic a blank at either
   * end is searched for too.
   */
  protected readonly found = computed(() => foundSpecialities(this.specialities.value() ?? [], this.term(), this.arabic()));
  /**
   * French names are sorted and put under their first plain letter: "Échographiste" stands under
   * E. In Arabic there is a single group without a letter, so the template leaves out the heading
   * and the server's order stays.
   */
  protected readonly groups = computed(() => (this.arabic() ? [{ letter: '', items: this.found() }] : letterGroups(this.found())));
  protected readonly down = chevronDown;
  protected readonly icon = searchOutline;
  protected readonly searching = texts('searching');

  constructor() {
    this.getSpecialities();
  }

  protected getSpecialities(): void {
    // Runs again from the button of the failed state. The promise isn't awaited because the
    // outcome reaches the template through the signals of `specialities`.
    void this.specialities.read(this.doctors.specialities());
  }

  /** The list stays until the doctors' page has opened beneath it. */
  protected async toDoctors(item: SpecialityItem): Promise<void> {
    // Not awaited, and stored before the place is checked: the pick is written even when the way
    // to its doctors is broken off.
    void this.device.set('speciality', item);
    if (await this.leading.run(() => this.doctors.toDoctors(item))) await this.popUp.close();
  }

  /** Somebody who has left the panel is not led away any more. */
  ionViewWillLeave(): void {
    this.doctors.stay();
  }
}
