import { Component, computed, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Grey cards in the place of a list that is loading. */
@Component({
  selector: 'app-skeleton-list',
  imports: [IonSkeletonText],
  template: `
    @for (row of cards(); track row) {
      @if (pictures()) {
        <ion-skeleton-text class="picture" [animated]="true" />
      } @else {
        <div class="card row">
          <ion-skeleton-text class="avatar" [animated]="true" />
          <div class="grow">
            <ion-skeleton-text [animated]="true" style="inline-size: 60%" />
            <ion-skeleton-text [animated]="true" style="inline-size: 85%" />
          </div>
        </div>
      }
    }
  `,
  styles: `
    :host { display: flex; flex-direction: column; gap: var(--space-3) }
    .picture { --border-radius: var(--radius); block-size: auto; margin: 0; aspect-ratio: 16 / 9 }
  `,
  host: { 'aria-hidden': 'true' },
})
export class SkeletonListComponent {
  readonly rows = input(4);
  /** The list is one of pictures. */
  readonly pictures = input(false);
  protected readonly cards = computed(() => Array.from({ length: this.rows() }, (_, index) => index));
}
