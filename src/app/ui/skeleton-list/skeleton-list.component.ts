/*
 * Fills the space of a list with pulsing placeholder cards until the real rows arrive. The
 * requested count becomes an array of indexes, and the template draws one card for each index. The
 * host is hidden from screen readers, since the cards say nothing.
 */
import { Component, computed, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Grey cards in the place of a list that is loading. */
@Component({
  selector: 'app-skeleton-list',
  imports: [IonSkeletonText],
  template: `
    @for (row of cards(); track row) {
      <div class="card row">
        <ion-skeleton-text class="avatar" [animated]="true" />
        <div class="grow">
          <ion-skeleton-text [animated]="true" style="inline-size: 60%" />
          <ion-skeleton-text [animated]="true" style="inline-size: 85%" />
        </div>
      </div>
    }
  `,
  styles: `:host { display: flex; flex-direction: column; gap: var(--space-3) }`,
  host: { 'aria-hidden': 'true' },
})
export class SkeletonListComponent {
  readonly rows = input(4);
  /**
   * 4 rows give [0, 1, 2, 3]: distinct values, as the loop's track expression needs; 0 gives no
   * cards.
   */
  protected readonly cards = computed(() => Array.from({ length: this.rows() }, (_, index) => index));
}
