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

  /** Installs the newest version at once; false where the store doesn't offer that. */
  async install(): Promise<boolean> {
    if (this.platform.kind !== 'phone') {
      (await simulation())?.say('Le magasin installe la nouvelle version de Vantu');
      return true;
    }
    const { AppUpdate, AppUpdateAvailability } = await import('@capawesome/capacitor-app-update');
    const { updateAvailability, immediateUpdateAllowed } = await AppUpdate.getAppUpdateInfo();
    if (updateAvailability !== AppUpdateAvailability.UPDATE_AVAILABLE || !immediateUpdateAllowed) return false;
    await AppUpdate.performImmediateUpdate();
    return true;
  }

  /** Installs the newest version for somebody who has asked for it; where the store doesn't offer that, its page opens. */
  async update(): Promise<void> {
    if (!(await this.install().catch(() => false))) this.openPage();
  }

  openPage(): void {
    if (this.platform.kind === 'phone') void import('@capawesome/capacitor-app-update').then(({ AppUpdate }) => AppUpdate.openAppStore());
    else openLink(environment.storePage);
  }
}
