import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { DeviceStore } from '../device/store';
import type { Stored } from '../device/stored-keys';

type RecentKey = 'villes' | 'deleg' | 'searchDoctor' | 'searchMed';
type Choice<K extends RecentKey> = Stored<K>[number];

/** The entry as the newest of a list that is kept oldest first; each id stands in it once. */
export function withNewest<T extends { id: unknown }>(list: readonly T[], entry: T): T[] {
  return [...list.filter(({ id }) => id !== entry.id), entry];
}

/** What was chosen before, under one key of the phone's memory for each kind. */
@Service()
export class RecentChoices {
  private readonly device = inject(DeviceStore);

  /** The earlier choices, the newest first. */
  async read<K extends RecentKey>(key: K): Promise<Choice<K>[]> {
    return listOf<Choice<K>>(await this.device.get(key)).reverse();
  }

  /** The earlier choices, the newest first, for a template: it follows each change. */
  shown<K extends RecentKey>(key: K): Choice<K>[] {
    return listOf<Choice<K>>(this.device.live(key)()).reverse();
  }

  async add<K extends RecentKey>(key: K, entry: Choice<K>): Promise<void> {
    await this.device.update(key, (old) => withNewest(listOf<Choice<K>>(old), entry) as Stored<K>);
  }

  async remove<K extends RecentKey>(key: K, id: unknown): Promise<void> {
    await this.device.update(key, (old) => listOf<Choice<K>>(old).filter((entry) => entry.id !== id) as Stored<K>);
  }
}
