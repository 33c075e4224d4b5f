import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { openLink } from './web-address';

/** The store that the app was installed from. */
@Service()
export class AppStore {
  private readonly platform = inject(PhonePlatform);

  /** Asks for a rating; the store decides whether it shows anything. */
  async review(): Promise<void> {
    if (this.platform.kind !== 'phone') {
      (await simulation())?.say('Le magasin propose de noter Vantu');
      return;
    }
    const { AppReview } = await import('@capawesome/capacitor-app-review');
    await AppReview.requestReview();
  }

  /** Installs the newest version at once, or opens the store's page where that isn't possible. */
  async update(): Promise<void> {
    if (this.platform.kind !== 'phone') {
      (await simulation())?.say('Le magasin installe la nouvelle version de Vantu');
      return;
    }
    const { AppUpdate, AppUpdateAvailability } = await import('@capawesome/capacitor-app-update');
    const { updateAvailability, immediateUpdateAllowed } = await AppUpdate.getAppUpdateInfo();
    if (updateAvailability === AppUpdateAvailability.UPDATE_AVAILABLE && immediateUpdateAllowed) await AppUpdate.performImmediateUpdate();
    else await AppUpdate.openAppStore();
  }

  openPage(): void {
    if (this.platform.kind === 'phone') void import('@capawesome/capacitor-app-update').then(({ AppUpdate }) => AppUpdate.openAppStore());
    else openLink(environment.storePage);
  }
}
