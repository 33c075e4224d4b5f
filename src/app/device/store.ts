import { Service } from '@angular/core';
import { Preferences } from '@capacitor/preferences';
import { fromEvent, map } from 'rxjs';
import { Lifetime, lifetimeOf, Stored, StoredKey, storedKeys } from './stored-keys';

/** The phone's own memory: JSON values by key, whose types stand in `storedKeys`. */
@Service()
export class DeviceStore {
  private readonly queues = new Map<string, Promise<unknown>>();

  /** The keys that another window of the same browser changes. */
  readonly changedElsewhere = fromEvent<StorageEvent>(window, 'storage').pipe(map(({ key }) => key?.replace('CapacitorStorage.', '')));

  /** The value last written, also when its write is still under way; null when there is none or it can't be read. */
  get<K extends StoredKey>(key: K): Promise<Stored<K> | null> {
    return this.inTurn(key, () => this.read(key));
  }

  set<K extends StoredKey>(key: K, value: Stored<K> | null): Promise<void> {
    const text = JSON.stringify(value ?? null);
    return this.inTurn(key, () => Preferences.set({ key, value: text }));
  }

  remove(key: StoredKey): Promise<void> {
    return this.inTurn(key, () => Preferences.remove({ key }));
  }

  /** Removes all that goes at this moment. */
  async forget(lifetime: Exclude<Lifetime, 'phone'>): Promise<void> {
    const { keys } = await Preferences.keys();
    const gone = [...new Set([...Object.keys(storedKeys), ...keys])].filter((key) => lifetimeOf(key) === lifetime);
    await Promise.all(gone.map((key) => this.remove(key as StoredKey)));
  }

  /** Reads, changes and writes without another write of this key in between. Don't call the store for the same key inside `change`. */
  update<K extends StoredKey>(key: K, change: (old: Stored<K> | null) => Stored<K>): Promise<Stored<K>> {
    return this.inTurn(key, async () => {
      const value = change(await this.read(key));
      await Preferences.set({ key, value: JSON.stringify(value ?? null) });
      return value;
    });
  }

  private async read<K extends StoredKey>(key: K): Promise<Stored<K> | null> {
    const { value } = await Preferences.get({ key });
    if (value === null) return null;
    try {
      return JSON.parse(value) as Stored<K>;
    } catch {
      return null;
    }
  }

  /** One step after the other for each key; a step that failed doesn't hold up the next. */
  private inTurn<R>(key: StoredKey, step: () => Promise<R>): Promise<R> {
    const before = this.queues.get(key) ?? Promise.resolve();
    const result = before.then(step, step);
    this.queues.set(key, result);
    const forget = () => {
      if (this.queues.get(key) === result) this.queues.delete(key);
    };
    result.then(forget, forget);
    return result;
  }
}
