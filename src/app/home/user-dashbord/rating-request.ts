import { inject, Service } from '@angular/core';
import { DeviceStore } from '../../device/store';
import { PopUps } from '../../core/pop-ups.service';

/** Asks for a rating now and then. */
@Service({ autoProvided: false })
export class RatingRequest {
  private readonly device = inject(DeviceStore);
  private readonly popUps = inject(PopUps);

  /** Counts the openings of the home; each fifth one asks, until a rating has been sent (-1). */
  async rate(): Promise<void> {
    const visits = (await this.device.get('visite')) ?? 0;
    if (visits === -1) return;
    if (visits > 0 && visits % 5 === 0) {
      await this.popUps.modal(() => import('../app-review/app-review.component').then((m) => m.AppReviewComponent));
    } else {
      await this.device.set('visite', visits + 1);
    }
  }
}
