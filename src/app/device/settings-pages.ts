import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Pages of the phone's own settings. */
@Service()
export class PhoneSettings {
  private readonly platform = inject(PhonePlatform);

  async openLocation(): Promise<void> {
    if (this.platform.kind !== 'phone') {
      await (await simulation())?.showLocationSettings();
      return;
    }
    const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings');
    await NativeSettings.open({ optionAndroid: AndroidSettings.Location, optionIOS: IOSSettings.LocationServices });
  }
}
