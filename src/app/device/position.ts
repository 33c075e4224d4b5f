import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';

/** Codes of the plug-in: no right, location switched off, switching it on refused. */
const refusals = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0007', 'OS-PLUG-GLOC-0009'];

const codeOf = (error: unknown) => (error as { code?: string | number } | null)?.code;

/** Where the phone is. */
@Service()
export class Position {
  private readonly platform = inject(PhonePlatform);

  async permission(): Promise<'granted' | 'denied' | 'prompt'> {
    if (this.platform.kind === 'phone') {
      const { location } = await VantuPhone.checkPermissions();
      return location === 'prompt-with-rationale' ? 'prompt' : location;
    }
    return (await navigator.permissions.query({ name: 'geolocation' })).state;
  }

  async requestPermission(): Promise<'granted' | 'denied'> {
    if (this.platform.kind === 'phone') {
      const { location } = await VantuPhone.requestPermissions({ permissions: ['location', 'preciseLocation'] });
      return location === 'granted' ? 'granted' : 'denied';
    }
    // A browser asks when the position is read.
    await this.current().catch(() => undefined);
    return (await this.permission()) === 'granted' ? 'granted' : 'denied';
  }

  /** Whether the app may already ask for location to be switched on. */
  async canRequestAccuracy(): Promise<boolean> {
    return (await this.permission()) === 'granted';
  }

  /** Has the phone offer to switch location on; false when it stays off. */
  async requestAccuracy(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await this.permission()) !== 'denied';
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      await Geolocation.getCurrentPosition({ enableHighAccuracy: true, maximumAge: 60_000, timeout: 10_000 });
      return true;
    } catch (error) {
      // Any other failure means that location is on and no position was found in time.
      return !refusals.includes(String(codeOf(error)));
    }
  }

  /** Rejects with "Illegal Access" when the person refused. */
  async current(): Promise<{ latitude: number; longitude: number }> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      const { latitude, longitude } = (await Geolocation.getCurrentPosition()).coords;
      return { latitude, longitude };
    } catch (error) {
      const code = codeOf(error);
      throw code === 1 || code === refusals[0] ? new Error('Illegal Access') : error;
    }
  }

  /** The names of the places at a position, the likeliest first; none in a plain preview. */
  async place(latitude: number, longitude: number): Promise<{ area?: string; locality?: string }[]> {
    if (this.platform.kind !== 'phone') return (await simulation())?.placesNear(latitude, longitude) ?? [];
    const { NativeGeocoder } = await import('@capgo/nativegeocoder');
    const { addresses } = await NativeGeocoder.reverseGeocode({ latitude, longitude, useLocale: true, maxResults: 5 });
    return addresses.map(({ administrativeArea, locality }) => ({ area: administrativeArea || undefined, locality: locality || undefined }));
  }
}
