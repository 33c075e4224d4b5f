/*
 * Counts a page view: on a phone as a `page_view` event in Firebase Analytics, elsewhere as a
 * `screens` entry of the simulation, or not at all when there is none.
 */
import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** Page views as the phone's own statistics count them. */
@Service()
export class Usage {
  private readonly platform = inject(PhonePlatform);

  async page(name: string, data: Record<string, unknown> = {}): Promise<void> {
    if (this.platform.kind !== 'phone') {
      await (await simulation())?.track('screens', { name, ...data });
      return;
    }
    const { FirebaseAnalytics } = await import('@capacitor-firebase/analytics');
    // An entry `page` in `data` would replace the name, since it is spread last.
    await FirebaseAnalytics.logEvent({ name: 'page_view', params: { page: name, ...data } });
  }
}
