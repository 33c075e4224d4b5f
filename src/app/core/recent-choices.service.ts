import { inject, Service } from '@angular/core';
import { DeviceStore } from '../device/store';
import { listOf } from './form';

interface Entry {
  id: unknown;
}

/** The entry as the newest of a list that is kept oldest first; each id stands in it once. */
export function withNewest<T extends Entry>(list: readonly T[], entry: T): T[] {
  return [...list.filter(({ id }) => id !== entry.id), entry];
}

/** What was chosen before, under one key of the phone's memory for each kind. */
@Service()
export class RecentChoices {
  private readonly device = inject(DeviceStore);

  /** Newest first. */
  async read<T extends Entry>(key: string): Promise<T[]> {
    return listOf<T>(await this.device.get(key)).reverse();
  }

  async add<T extends Entry>(key: string, entry: T): Promise<void> {
    await this.device.update<T[]>(key, (old) => withNewest(listOf<T>(old), entry));
  }

  async remove(key: string, id: unknown): Promise<void> {
    await this.device.update<Entry[]>(key, (old) => listOf<Entry>(old).filter((entry) => entry.id !== id));
  }
}
