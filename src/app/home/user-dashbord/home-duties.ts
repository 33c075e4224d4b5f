import { inject, Service, signal } from '@angular/core';
import { AppStore } from '../../device/app-store';
import { PhonePlatform } from '../../device/platform';
import { DeviceStore } from '../../device/store';
import { EndpointService } from '../../core/endpoint.service';
import { recordOf } from '../../core/form';
import { PopUps } from '../../core/pop-ups.service';

/** Asks for a rating now and then, and looks for a new version. */
@Service({ autoProvided: false })
export class HomeDuties {
  private readonly auth = inject(EndpointService);
  private readonly appStore = inject(AppStore);
  private readonly device = inject(DeviceStore);
  private readonly platform = inject(PhonePlatform);
  private readonly popUps = inject(PopUps);

  /** The installed version is outdated. */
  readonly update = signal(false);

  /** Counts the openings of the home; each fifth one asks, until a rating has been sent (-1). */
  async rate(): Promise<void> {
    const visits = (await this.device.get('visite')) ?? 0;
    if (visits === -1) return;
    if (visits > 0 && visits % 5 === 0) {
      await this.popUps.modal(() => import('../../shell/app-review/app-review.component').then((m) => m.AppReviewComponent));
    } else {
      await this.device.set('visite', visits + 1);
    }
  }

  async getVersion(): Promise<void> {
    if (!this.platform.native) return;
    try {
      const version = await this.platform.version();
      const reply = recordOf<{ version?: unknown }>(await this.auth.send('isversion/', { version, os: 'android' }));
      this.update.set(reply?.version === 0);
    } catch {
      return;
    }
    if (this.update()) await this.updateNow();
  }

  async updateNow(): Promise<void> {
    await this.appStore.update().catch(() => undefined);
  }
}
