import { inject, Service, signal } from '@angular/core';
import { DeviceStore } from '../device/store';
import { listOf } from '../core/form';
import { withNewest } from '../core/recent-choices.service';
import { Session } from '../core/session.service';
import type { PharmaceuticalRecord } from '../records/pharmaceutical';

/** The favourite medications, kept on the phone: every open sheet shows the same. */
@Service()
export class MedicineFavourites {
  private readonly device = inject(DeviceStore);
  private readonly list = signal<readonly PharmaceuticalRecord[]>([]);
  readonly all = this.list.asReadonly();

  constructor() {
    // Who signs in next has others.
    inject(Session).ending.subscribe(() => this.list.set([]));
  }

  async read(): Promise<void> {
    this.list.set(listOf<PharmaceuticalRecord>(await this.device.get('medFavoris')));
  }

  has({ id }: PharmaceuticalRecord): boolean {
    return this.list().some((one) => one.id === id);
  }

  /** Adds the medication, or takes it away; true when it is a favourite now. */
  toggle(medicine: PharmaceuticalRecord): boolean {
    const added = !this.has(medicine);
    const change = (list: readonly PharmaceuticalRecord[]) => (added ? withNewest(list, medicine) : list.filter(({ id }) => id !== medicine.id));
    this.list.update(change);
    void this.device.update('medFavoris', (old) => change(listOf<PharmaceuticalRecord>(old))).then((list) => this.list.set(list));
    return added;
  }
}
