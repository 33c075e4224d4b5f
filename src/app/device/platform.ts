import { inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../environments/environment';
import { simulation } from './simulation';

/** What the app runs on. */
@Service()
export class PhonePlatform {
  private readonly ionicPlatform = inject(Platform);

  readonly kind: 'phone' | 'simulated' | 'preview' = Capacitor.isNativePlatform()
    ? 'phone'
    : environment.simulatedPhone
      ? 'simulated'
      : 'preview';
  /** The phone's services (pushes, remote configuration, version …) are there, real or played. */
  readonly native = this.kind !== 'preview';
  readonly os: 'android' | 'ios' = Capacitor.getPlatform() === 'ios' ? 'ios' : 'android';

  /** The installed version, once `version()` has told it. */
  AppVersion: string | null = null;

  async ready(): Promise<void> {
    await this.ionicPlatform.ready();
  }

  /** The installed app's version; rejects in a plain preview, which has none. */
  async version(): Promise<string> {
    if (this.kind === 'phone') {
      const { App } = await import('@capacitor/app');
      return (this.AppVersion = (await App.getInfo()).version);
    }
    const simulated = await simulation();
    if (!simulated) throw new Error('No installed version in a browser');
    return (this.AppVersion = simulated.version);
  }

  async exitApp(): Promise<void> {
    if (this.kind === 'phone') {
      const { App } = await import('@capacitor/app');
      await App.exitApp();
    } else {
      (await simulation())?.exitApp();
    }
  }
}
