import { inject, Service } from '@angular/core';
import type { Place } from '../records/place';
import { doubleTap } from './double-tap';
import { PhonePlatform } from './platform';
import { openLink } from './web-address';

const text = (place: Place | string) => (typeof place === 'string' ? place : `${place.latitude},${place.longitude}`);

/** The phone's map app. */
@Service()
export class Navigation {
  private readonly platform = inject(PhonePlatform);

  /** Directions to a point or an address, from a point or from where the phone is; false when no app shows them. */
  async directions(from: Place | null, to: Place | string): Promise<boolean> {
    const query = new URLSearchParams({ api: '1', destination: text(to) });
    if (from) query.set('origin', text(from));
    const url = `https://www.google.com/maps/dir/?${query}`;
    if (doubleTap(url)) return true;
    if (this.platform.kind !== 'phone') {
      openLink(url);
      return true;
    }
    const { AppLauncher } = await import('@capacitor/app-launcher');
    return (await AppLauncher.openUrl({ url })).completed;
  }
}
