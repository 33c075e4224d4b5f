import { inject, Service } from '@angular/core';
import { Loading } from '../core/loading.service';
import { Navigation } from '../device/navigation';
import type { Place } from '../records/place';
import { Locating } from './locating.service';

/** Turn-by-turn directions, asking for what the phone needs on the way. */
@Service()
export class DirectionsService {
  private readonly loading = inject(Loading);
  private readonly locator = inject(Locating);
  private readonly maps = inject(Navigation);

  /**
   * Ends in every case, also when the patient refuses. What has no position is looked for by its address; without either there are no directions.
   * `anyway`: from wherever the map app finds the phone, if we don't.
   */
  async checkGPSPermission(
    place: { lat?: unknown; lng?: unknown; location?: string | null },
    { from = null, anyway = false }: { from?: Place | null; anyway?: boolean } = {},
  ): Promise<void> {
    const [latitude, longitude] = [Number(place.lat ?? NaN), Number(place.lng ?? NaN)];
    const to = Number.isFinite(latitude) && Number.isFinite(longitude) ? { latitude, longitude } : place.location;
    if (!to) return;
    // Finding the phone may take a while.
    await this.loading
      .during(async () => {
        const start = from ?? (await this.locator.locate({ quiet: anyway }));
        if (start || anyway) await this.maps.directions(start, to);
      })
      .catch((error: unknown) => console.warn(error));
  }
}
