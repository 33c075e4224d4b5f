import { inject, Service, signal } from '@angular/core';
import { listOf } from '../../core/form';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import type { LocationRecord } from '../../records/doctor-search';

/** Where a new patient lives: a governorate of Tunisia and one of its delegations, with the lists to choose them from. */
@Service({ autoProvided: false })
export class Places {
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  readonly gouvernorats = signal<LocationRecord[]>([]);
  readonly delegations = signal<LocationRecord[]>([]);
  readonly gouv = signal<LocationRecord | null>(null);
  readonly delegation = signal<LocationRecord | null>(null);

  constructor() {
    void this.getLocation();
  }

  /** Also when their list is opened before they have come. */
  async getLocation(): Promise<void> {
    if (!this.gouvernorats().length) this.gouvernorats.set(await this.of('0'));
  }

  /** Another governorate: its delegations replace those of the former one. */
  async changeloc(gouv: LocationRecord | null): Promise<void> {
    const current = this.latest.start();
    this.gouv.set(gouv);
    this.delegation.set(null);
    this.delegations.set([]);
    const found = gouv ? await this.of(gouv.id_location) : [];
    if (current()) this.delegations.set(found);
  }

  private async of(parent: string): Promise<LocationRecord[]> {
    return listOf<LocationRecord>(await this.requests.read('locations/', { country: 'tn', parent }).catch(() => null));
  }
}
