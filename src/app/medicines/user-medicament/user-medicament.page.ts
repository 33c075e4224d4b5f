/*
 * Shows the catalogue with the choice of a class laid over it. The choice, a line tapped in a
 * sheet and the search all end in `narrow`, which uncovers the list, stores the filter in `wanted`
 * and restarts the list. The list reads `wanted` again whenever it asks for a page. While the
 * choice is open the list is hidden rather than removed, so its rows are still there on the way
 * back.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { medkitOutline, optionsOutline } from 'ionicons/icons';
import { DataFiles } from '../../core/data-files.service';
import { texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import type { MedicineFilter, PharmaceuticalRecord, SubClassTable } from '../../records/pharmaceutical';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SearchButtonComponent } from '../../ui/fields/search-button/search-button.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { ClassChoice, FilterMoreMedComponent } from '../filter-more-med/filter-more-med.component';
import { MedicineCardComponent } from '../medicine-card/medicine-card.component';
import { Medicines } from '../medicines.service';

/** The catalogue of medications, a page as well as a panel: first what to look for, then the list. */
@Component({
  selector: 'app-user-medicament',
  imports: [
    EmptyStateComponent,
    FilterMoreMedComponent,
    IonButton,
    IonContent,
    IonIcon,
    MedicineCardComponent,
    PagedListComponent,
    PageHeaderComponent,
    SearchButtonComponent,
  ],
  template: `
    <app-page-header picture="assets/accueil/medicament.svg" [title]="menu().Medicaments" [ownBack]="overList()" (back)="filter.set(false)">
      @if (!filter()) {
        <ion-button [attr.aria-label]="texts().Classes" (click)="filter.set(true)"
          ><ion-icon slot="icon-only" [icon]="icons.optionsOutline"
        /></ion-button>
      }
      <app-search-button below [text]="texts().Chercher" picture="assets/telemed/drugs1.svg" (open)="settosearch()" />
    </app-page-header>
    <ion-content [hidden]="filter()">
      <div class="column">
        <app-paged-list [list]="list">
          @for (medicine of list.rows(); track medicine.id) {
            <app-medicine-card [medicine]="medicine" (open)="goTofiche(medicine)" />
          }
          <app-empty-state [icon]="icons.medkitOutline" [title]="texts().Aucun" [action]="texts().Classes" (act)="filter.set(true)" />
        </app-paged-list>
      </div>
    </ion-content>
    @if (filter()) {
      <ion-content>
        <div class="column"
          ><app-filter-more-med
            [classe]="wanted().class ?? ''"
            [labo]="wanted().ssclass ?? ''"
            [SousCatg]="SousCatg()"
            (Chercher)="chercher($event)"
        /></div>
      </ion-content>
    }
  `,
  styles: `
    [hidden] {
      display: none;
    }
    app-paged-list {
      gap: var(--space-3);
    }
  `,
})
export class UserMedicamentPage {
  private readonly medicines = inject(Medicines);
  private readonly panels = inject(Panels);

  protected readonly texts = texts('Medicament');
  protected readonly menu = texts('menu');
  protected readonly icons = { medkitOutline, optionsOutline };
  /** The choice of a class lies over the list. */
  protected readonly filter = signal(true);
  /** Something was looked for: the choice of a class leads back to the list. */
  private readonly listed = signal(false);
  /**
   * False at the first opening, when there is no list to go back to yet. Once something was looked
   * for, the header's back closes the choice instead.
   */
  protected readonly overList = computed(() => this.filter() && this.listed());
  protected readonly wanted = signal<MedicineFilter>({});
  protected readonly SousCatg = signal<SubClassTable>({});
  /**
   * Empty strings and nulls become undefined, so that they don't count as a condition: `{ class:
   * '5', ssclass: '' }` asks for class '5' with no `sclass`.
   */
  protected readonly list = new PagedList<PharmaceuticalRecord>((page) => {
    const { class: id, ssclass, labo } = this.wanted();
    return this.medicines.find({ page, class: id || undefined, sclass: ssclass || labo || undefined });
  });

  /**
   * The table of sub-classes arrives later than the first drawing; until then, and after a
   * failure, `SousCatg` stays an empty table.
   */
  constructor() {
    inject(DataFiles)
      .getSubClasses()
      .then(
        (table) => this.SousCatg.set(table),
        () => undefined,
      );
  }

  /**
   * Replaces the whole filter, so a laboratory tapped earlier in a sheet no longer counts.
   */
  protected chercher({ class: id, ss_class }: ClassChoice): void {
    this.narrow({ class: id, ssclass: ss_class });
  }

  /**
   * Waits until the sheet is closed. Closed without a filter it gives undefined, and `narrow` then
   * leaves the list as it is.
   */
  protected async goTofiche(medicine: PharmaceuticalRecord): Promise<void> {
    this.narrow(await this.panels.medicine(medicine).closed);
  }

  /** The search hands on what was tapped in the sheet that it opened. */
  protected async settosearch(): Promise<void> {
    const result = await this.panels.search('medicament').closed;
    // The search may close with a record or with a filter, and `id` tells them apart: a record has
    // one and must not be taken for a filter.
    if (result && !('id' in result)) this.narrow(result);
  }

  private narrow(wanted: MedicineFilter | undefined): void {
    if (!wanted) return;
    this.filter.set(false);
    this.listed.set(true);
    // Has to come before the restart: the list's callback reads `wanted` when it asks for a page,
    // so the other way round the first page could still be that of the old filter.
    this.wanted.set(wanted);
    void this.list.restart();
  }
}
