import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import { listOf, recordOf } from '../core/form';
import { OutsideRequests } from '../device/outside-requests';
import type { Place } from '../records/place';

/** The way to one destination, in metres and seconds; one that can't be reached has neither. */
export interface DrivingElement {
  status?: string;
  distance?: { text: string; value: number };
  duration?: { text: string; value: number };
}

/** How long a list waits for its distances by road. */
const PATIENCE = 4000;

/** Distances by road, from the maps provider that the settings name. */
@Service()
export class DrivingDistances {
  private readonly outside = inject(OutsideRequests);

  /** One element for each destination, in their order; null when the provider can't tell, or not in time. */
  async from(origin: Place, destinations: readonly { lat: unknown; lng: unknown }[]): Promise<DrivingElement[] | null> {
    if (!environment.drivingDistances || !destinations.length) return null;
    return Promise.race([this.ask(origin, destinations), new Promise<null>((resolve) => setTimeout(resolve, PATIENCE, null))]);
  }

  private async ask(origin: Place, destinations: readonly { lat: unknown; lng: unknown }[]): Promise<DrivingElement[] | null> {
    try {
      const address = new URL(environment.drivingDistances);
      address.searchParams.set('origins', `${origin.latitude},${origin.longitude}`);
      address.searchParams.set('destinations', destinations.map(({ lat, lng }) => `${lat},${lng}`).join('|'));
      address.searchParams.set('mode', 'driving');
      const reply = recordOf<{ status?: unknown; rows?: unknown }>(await this.outside.json(address.href));
      const elements = listOf<{ elements?: unknown }>(reply?.rows)[0]?.elements;
      return String(reply?.status).toLowerCase() === 'ok' && Array.isArray(elements) ? (elements as DrivingElement[]) : null;
    } catch {
      return null;
    }
  }
}
