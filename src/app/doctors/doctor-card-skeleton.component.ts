import { Component } from '@angular/core';

/** Holds the place of a doctor's card while the first answer is awaited. */
@Component({
  selector: 'app-doctor-card-skeleton',
  template: `
    <div class="card">
      <div class="row">
        <div class="skeleton photo"></div>
        <div>
          @for (width of [170, 210, 210]; track $index) {
            <div class="skeleton" [style.inline-size.px]="width"></div>
          }
        </div>
      </div>
      <div class="row">
        <div class="skeleton half"></div>
        <div class="skeleton half button"></div>
      </div>
    </div>
  `,
  styles: `
    .card {
      padding: var(--space-3);
    }
    .skeleton {
      block-size: 16px;
      margin-block: 6px;
      border-radius: 6px;
    }
    .photo {
      flex: none;
      inline-size: 76px;
      block-size: 76px;
      margin: 0;
      border-radius: var(--radius);
    }
    .half {
      flex: 1;
      block-size: 38px;
    }
    .button {
      background: var(--vantu-accent-soft);
      border-radius: var(--radius-full);
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class DoctorCardSkeletonComponent {}
