import { inject, Service } from '@angular/core';
import { Navigation } from '../device/navigation';
import { Loading } from '../core/loading.service';
import { Locating } from './locating.service';

/** From a doctor's profile to turn-by-turn directions, asking for what the phone needs on the way. */
@Service()
export class DirectionsService {
  private readonly loading = inject(Loading);
  private readonly locating = inject(Locating);
  private readonly navigation = inject(Navigation);

  /** Ends in every case, also when the patient refuses; a practice without a position has no directions. */
  async checkGPSPermission(doctor: { lat?: unknown; lng?: unknown }): Promise<void> {
    const [latitude, longitude] = [Number(doctor.lat ?? NaN), Number(doctor.lng ?? NaN)];
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;
    // Finding the phone may take a while.
    await this.loading.during(async () => {
      const from = await this.locating.locate();
      if (from) await this.navigation.directions(from, { latitude, longitude });
    }).catch((error: unknown) => console.warn(error));
  }
}
