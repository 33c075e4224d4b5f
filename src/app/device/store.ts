import { Service } from '@angular/core';
import { Preferences } from '@capacitor/preferences';
import { fromEvent, map } from 'rxjs';

/** The phone's own memory: JSON values by key. */
@Service()
export class DeviceStore {
  private readonly queues = new Map<string, Promise<unknown>>();

  /** The keys that another window of the same browser changes. */
  readonly changedElsewhere = fromEvent<StorageEvent>(window, 'storage').pipe(map(({ key }) => key?.replace('CapacitorStorage.', '')));

  /** The value last written, also when its write is still under way; null when there is none or it can't be read. */
  get<T>(key: string): Promise<T | null> {
    return this.inTurn(key, () => this.read<T>(key));
  }

  set(key: string, value: unknown): Promise<void> {
    const text = JSON.stringify(value ?? null);
    return this.inTurn(key, () => Preferences.set({ key, value: text }));
  }

  remove(key: string): Promise<void> {
    return this.inTurn(key, () => Preferences.remove({ key }));
  }

  /** Reads, changes and writes without another write of this key in between. Don't call the store for the same key inside `change`. */
  update<T>(key: string, change: (old: T | null) => T): Promise<T> {
    return this.inTurn(key, async () => {
      const value = change(await this.read<T>(key));
      await Preferences.set({ key, value: JSON.stringify(value ?? null) });
      return value;
    });
  }

  private async read<T>(key: string): Promise<T | null> {
    const { value } = await Preferences.get({ key });
    if (value === null) return null;
    try {
      return JSON.parse(value) as T;
    } catch {
      return null;
    }
  }

  /** One step after the other for each key; a step that failed doesn't hold up the next. */
  private inTurn<R>(key: string, step: () => Promise<R>): Promise<R> {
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
