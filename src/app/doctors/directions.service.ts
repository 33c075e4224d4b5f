import { inject, Service } from '@angular/core';
import { Navigation } from '../device/navigation';
import { EndpointService } from '../core/endpoint.service';
import { Locating } from './locating.service';

/** From a doctor's profile to turn-by-turn directions, asking for what the phone needs on the way. */
@Service()
export class DirectionsService {
  private readonly auth = inject(EndpointService);
  private readonly locating = inject(Locating);
  private readonly navigation = inject(Navigation);

  /** Ends in every case, also when the patient refuses; a practice without a position has no directions. */
  async checkGPSPermission(doctor: { lat?: unknown; lng?: unknown }): Promise<void> {
    const [latitude, longitude] = [Number(doctor.lat ?? NaN), Number(doctor.lng ?? NaN)];
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;
    // Finding the phone may take a while.
    this.auth.Loading.next(true);
    try {
      const from = await this.locating.locate();
      if (from) await this.navigation.directions(from, { latitude, longitude });
    } catch (error) {
      console.warn(error);
    } finally {
      this.auth.Loading.next(false);
    }
  }
}
