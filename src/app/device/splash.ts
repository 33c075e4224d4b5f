import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';

/** The picture that covers the app while it starts. */
@Service()
export class Splash {
  private readonly platform = inject(PhonePlatform);

  async hide(): Promise<void> {
    if (this.platform.kind !== 'phone') return;
    const { SplashScreen } = await import('@capacitor/splash-screen');
    await SplashScreen.hide();
  }
}
