import { inject, Service } from '@angular/core';
import { FirstScreen } from '../../core/first-screen.service';
import { Guide } from '../../core/guide.service';
import { Occupied } from '../../core/occupied.service';
import { PopUps } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';

/** Asks for a rating now and then. */
@Service({ autoProvided: false })
export class RatingRequest {
  private readonly device = inject(DeviceStore);
  private readonly firstScreen = inject(FirstScreen);
  private readonly guide = inject(Guide);
  private readonly occupied = inject(Occupied);
  private readonly popUps = inject(PopUps);

  /** Counts the openings of the home; each fifth one asks, until a rating has been sent (-1). Whoever has gone on meanwhile, or is led elsewhere, is asked another time. */
  async rate(): Promise<void> {
    const atSamePlace = this.guide.atSamePlace();
    const visits = (await this.device.get('visite')) ?? 0;
    if (visits === -1) return;
    if (visits > 0 && visits % 5 === 0) {
      await this.firstScreen.settled;
      const { AppReviewComponent } = await import('../app-review/app-review.component');
      if (atSamePlace() && this.firstScreen.atHome() && !this.occupied.now({ panels: true }))
        await this.popUps.modal(() => Promise.resolve(AppReviewComponent));
    } else {
      await this.device.set('visite', visits + 1);
    }
  }
}
