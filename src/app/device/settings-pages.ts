/*
 * Leads the person to a settings page: on a phone the native plug-in opens it, elsewhere the
 * simulated phone, if there is one, shows a hint instead.
 */
import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Pages of the phone's own settings. */
@Service()
export class PhoneSettings {
  private readonly platform = inject(PhonePlatform);

  async openLocation(): Promise<void> {
    await this.open('Location', 'LocationServices');
  }

  /** The app's own page, with its rights. */
  async openApp(): Promise<void> {
    await this.open('ApplicationDetails', 'App');
  }

  /**
   * Each system has its own name for the same page, so both are passed; off the phone `android`
   * alone picks the words.
   */
  private async open(android: 'Location' | 'ApplicationDetails', ios: 'LocationServices' | 'App'): Promise<void> {
    if (this.platform.kind !== 'phone') {
      await (await simulation())?.showSettings(android === 'Location' ? 'la position' : 'la caméra et le micro');
      return;
    }
    const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings');
    await NativeSettings.open({ optionAndroid: AndroidSettings[android], optionIOS: IOSSettings[ios] });
  }
}
