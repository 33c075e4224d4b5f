/*
 * Draws a card for each row of a paged list that the host owns, and hands the host on to the
 * cards. Rows are tracked by pharmacy id, so a card keeps its element when pages are added or
 * reordered. Cards off screen are not rendered, and 118px holds their place until their real
 * height is known.
 */
import { Component, input } from '@angular/core';
import type { PharmacyHost, PharmacyRecord } from '../../records/pharmacy';
import type { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { PharmacyCardComponent } from '../pharmacy-card/pharmacy-card.component';

/** The pharmacies found, page after page. The host gives an `app-empty-state` for none. */
@Component({
  selector: 'app-pharmacies',
  imports: [PagedListComponent, PharmacyCardComponent],
  template: `
    <app-paged-list [list]="list()">
      @for (pharmacy of list().rows(); track pharmacy.id_pharmacy) {
        <app-pharmacy-card [pharmacy]="pharmacy" [host]="parent()" />
      }
      <ng-content select="app-empty-state" ngProjectAs="app-empty-state" />
    </app-paged-list>
  `,
  styles: `
    :host {
      display: block;
    }
    app-paged-list {
      gap: var(--space-3);
      scroll-margin-block-start: 68px;
    }
    app-pharmacy-card {
      display: block;
      content-visibility: auto;
      contain-intrinsic-block-size: auto 118px;
      overflow-clip-margin: 24px;
    }
  `,
})
export class PharmaciesComponent {
  /**
   * Its rows are a signal, so the template follows new pages while the list object stays the same.
   */
  readonly list = input.required<PagedList<PharmacyRecord>>();
  /** What dials a pharmacy's number and shows the way there. */
  readonly parent = input.required<PharmacyHost>();
}
