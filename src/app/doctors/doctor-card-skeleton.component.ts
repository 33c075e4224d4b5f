import { Component } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Holds the place of a doctor's card while the first answer is awaited. */
@Component({
  selector: 'app-doctor-card-skeleton',
  imports: [IonSkeletonText],
  template: `
    <div class="card">
      <div class="row">
        <ion-skeleton-text class="photo" [animated]="true" />
        <div>
          @for (width of [170, 210, 210]; track $index) { <ion-skeleton-text [animated]="true" [style.inline-size.px]="width" /> }
        </div>
      </div>
      <div class="row">
        <ion-skeleton-text class="half" [animated]="true" />
        <ion-skeleton-text class="half button" [animated]="true" />
      </div>
    </div>
  `,
  styles: `
    .card { padding: var(--space-3) }
    .photo { flex: none; inline-size: 76px; block-size: 76px; border-radius: var(--radius) }
    ion-skeleton-text { block-size: 16px; margin-block: 6px; border-radius: 6px }
    .half { flex: 1; block-size: 38px }
    .button { --background: var(--vantu-accent-soft); border-radius: var(--radius-full) }
  `,
  host: { 'aria-hidden': 'true' },
})
export class DoctorCardSkeletonComponent {}
