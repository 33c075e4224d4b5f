import { computed, inject, Service, signal } from '@angular/core';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import type { LocationRecord } from '../../records/doctor-search';

/** Where a new patient lives: a governorate of Tunisia and one of its delegations, with the lists to choose them from. */
@Service({ autoProvided: false })
export class Places {
  private readonly requests = inject(Requests);
  private readonly all = new Reading<LocationRecord[]>();
  private readonly parts = new Reading<LocationRecord[]>();
  readonly gouvernorats = computed(() => this.all.value() ?? []);
  readonly delegations = computed(() => this.parts.value() ?? []);
  /** The delegations didn't come, and can be asked for again. */
  readonly missing = this.parts.failed;
  readonly gouv = signal<LocationRecord | null>(null);
  readonly delegation = signal<LocationRecord | null>(null);

  /** Asks for the governorates as soon as somebody may want them, and again when their list is opened before they have come. */
  async getLocation(): Promise<void> {
    await this.fill(this.all, '0');
  }

  /** Another governorate: its delegations replace those of the former one. */
  async changeloc(gouv: LocationRecord | null): Promise<void> {
    this.gouv.set(gouv);
    this.delegation.set(null);
    this.parts.drop();
    this.parts.value.set(undefined);
    await this.getDelegation();
  }

  /** Asks for the delegations, also when the same governorate, or their own field, is tapped after a failure. */
  async getDelegation(): Promise<void> {
    const gouv = this.gouv();
    if (gouv) await this.fill(this.parts, gouv.id_location);
  }

  private async fill(list: Reading<LocationRecord[]>, parent: string): Promise<void> {
    if (!list.value()?.length && !list.busy()) await list.read(this.requests.list('locations/', { country: 'tn', parent }));
  }
}
