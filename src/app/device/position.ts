import { inject, Service } from '@angular/core';
import type { Place } from '../records/place';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';

/** Why there is no position: the person has refused it, location is switched off, or none was found in time. */
export type NoPosition = 'refused' | 'off' | 'unknown';

/** Codes of browsers and of the plug-in. */
const reasons: Readonly<Record<string, NoPosition>> = {
  1: 'refused',
  'OS-PLUG-GLOC-0003': 'refused',
  'OS-PLUG-GLOC-0007': 'off',
  'OS-PLUG-GLOC-0009': 'off',
};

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

  /** A browser asks only when the position is read. */
  async requestPermission(): Promise<'granted' | 'denied'> {
    if (this.platform.kind !== 'phone') return (await this.permission()) === 'denied' ? 'denied' : 'granted';
    const { location } = await VantuPhone.requestPermissions({ permissions: ['location', 'preciseLocation'] });
    return location === 'granted' ? 'granted' : 'denied';
  }

  /** Has the phone offer to switch location on. */
  async current(): Promise<Place | NoPosition> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      // Whoever allows an approximate position only would be asked for the precise one each time.
      const enableHighAccuracy = this.platform.kind !== 'phone' || (await VantuPhone.checkPermissions()).preciseLocation === 'granted';
      const { latitude, longitude } = (await Geolocation.getCurrentPosition({ enableHighAccuracy, maximumAge: 60_000, timeout: 10_000 }))
        .coords;
      return { latitude, longitude };
    } catch (error) {
      return reasons[String((error as { code?: string | number } | null)?.code)] ?? 'unknown';
    }
  }

  /** The names of the places at a position, the likeliest first; none in a plain preview. */
  async place(latitude: number, longitude: number): Promise<{ area?: string; locality?: string }[]> {
    if (this.platform.kind !== 'phone') return (await simulation())?.placesNear(latitude, longitude) ?? [];
    const { NativeGeocoder } = await import('@capgo/nativegeocoder');
    const { addresses } = await NativeGeocoder.reverseGeocode({ latitude, longitude, useLocale: true, maxResults: 5 });
    return addresses.map(({ administrativeArea, locality }) => ({
      area: administrativeArea || undefined,
      locality: locality || undefined,
    }));
  }
}
