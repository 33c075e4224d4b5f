import { inject, signal } from '@angular/core';
import { listOf } from '../core/form';
import { Latest } from '../core/latest';
import { Requests } from '../core/requests.service';
import type { LocationRecord } from '../records/doctor-search';

/** The governorates of Tunisia, and the delegations of the one that was chosen. */
export class Places {
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  readonly gouvernorats = signal<LocationRecord[]>([]);
  readonly delegations = signal<LocationRecord[]>([]);

  /** Also when their list is opened before they have come. */
  async getLocation(): Promise<void> {
    if (!this.gouvernorats().length) this.gouvernorats.set(await this.of('0'));
  }

  /** Another governorate: its delegations replace those of the former one. */
  async changeloc({ id_location }: LocationRecord): Promise<void> {
    this.delegations.set([]);
    const current = this.latest.start();
    const found = await this.of(id_location);
    if (current()) this.delegations.set(found);
  }

  private async of(parent: string): Promise<LocationRecord[]> {
    return listOf<LocationRecord>(await this.requests.read('locations/', { country: 'tn', parent }).catch(() => null));
  }
}
