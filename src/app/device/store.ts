import { Service, type Signal, signal, type WritableSignal } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import type { PreferencesPlugin } from '@capacitor/preferences';
import { PreferencesWeb } from '@capacitor/preferences/dist/esm/web';
import { fromEvent, map } from 'rxjs';
import { readToken } from './session-token';
import { endsWithSession, isPersonal, isTakenAlong, joined, type Stored, type StoredKey } from './stored-keys';

/** With its half for browsers, which the plug-in by itself would fetch at each start. */
const Preferences = registerPlugin<PreferencesPlugin>('Preferences', { web: new PreferencesWeb() });

/** The place of a value: with the login of the person who is signed in, or the plain key for a visitor. */
const placeOf = (key: StoredKey, login: string) => (login ? `${key}@${login}` : key);

/**
 * The phone's own memory: JSON values by key, whose types stand in `storedKeys`. What belongs to a person is filed under
 * the login that the stored token names, so that the same key gives each his own.
 */
@Service()
export class DeviceStore {
  private readonly queues = new Map<string, Promise<unknown>>();
  private readonly watched = new Map<StoredKey, WritableSignal<unknown>>();
  /** The login whose things the keys name; empty for a visitor. */
  private owner = this.recognise();

  /** The keys that another window of the same browser changes. */
  readonly changedElsewhere = fromEvent<StorageEvent>(window, 'storage').pipe(map(({ key }) => key?.replace('CapacitorStorage.', '')));

  /** The value last written, also when its write is still under way; null when there is none or it can't be read. */
  get<K extends StoredKey>(key: K): Promise<Stored<K> | null> {
    return this.inTurn(key, (place) => this.read<Stored<K>>(place));
  }

  /** A stored value as a signal, which follows each change and each log-in; undefined until it has been read. */
  live<K extends StoredKey>(key: K): Signal<Stored<K> | null | undefined> {
    let value = this.watched.get(key);
    if (!value) {
      this.watched.set(key, (value = signal<unknown>(undefined)));
      void this.show(key);
    }
    return value as Signal<Stored<K> | null | undefined>;
  }

  set<K extends StoredKey>(key: K, value: Stored<K> | null): Promise<void> {
    const text = JSON.stringify(value ?? null);
    return this.change(key, (place) => Preferences.set({ key: place, value: text }));
  }

  /** Stores another token for the person who is signed in: all other values stay. */
  renewToken(token: string): Promise<void> {
    return this.inTurn('access_token', (place) => Preferences.set({ key: place, value: JSON.stringify(token) }));
  }

  remove(key: StoredKey): Promise<void> {
    return this.change(key, (place) => Preferences.remove({ key: place }));
  }

  /** Reads, changes and writes without another write of this key in between. Don't call the store for the same key inside `change`. */
  update<K extends StoredKey>(key: K, change: (old: Stored<K> | null) => Stored<K>): Promise<Stored<K>> {
    return this.change(key, async (place) => {
      const value = change(await this.read(place));
      await Preferences.set({ key: place, value: JSON.stringify(value ?? null) });
      return value;
    });
  }

  /** Gives what a visitor has left under the key to the person who is signed in now. */
  async takeAlong(key: StoredKey): Promise<void> {
    const login = await this.owner;
    if (login) await this.handOver(key, login);
    await this.show(key);
  }

  /** Drops each person's value that is out of date; true when one of them belonged to the person who is signed in. */
  async dropOld<K extends StoredKey>(key: K, isOld: (value: Stored<K>) => boolean): Promise<boolean> {
    const { keys } = await Preferences.keys();
    const own = placeOf(key, await this.owner);
    const dropped = await Promise.all(
      keys
        .filter((place) => place.split('@')[0] === key)
        .map((place) =>
          this.queue(place, async () => {
            const value = await this.read<Stored<K>>(place);
            if (value === null || !isOld(value)) return false;
            await Preferences.remove({ key: place });
            return place === own;
          }),
        ),
    );
    if (!dropped.includes(true)) return false;
    await this.show(key);
    return true;
  }

  private async read<T>(place: string): Promise<T | null> {
    const { value } = await Preferences.get({ key: place });
    if (value === null) return null;
    try {
      return JSON.parse(value) as T;
    } catch {
      return null;
    }
  }

  private async change<R>(key: StoredKey, step: (place: string) => Promise<R>): Promise<R> {
    const changed = this.inTurn(key, step);
    const [result] = await Promise.all([changed, key === 'access_token' ? this.changeOwner() : changed.then(() => this.show(key))]);
    return result;
  }

  private async changeOwner(): Promise<void> {
    this.owner = this.recognise(this.owner);
    const own = [...this.watched].filter(([key]) => isPersonal(key));
    for (const [, value] of own) value.set(undefined);
    await Promise.all([this.owner, ...own.map(([key]) => this.show(key))]);
  }

  private async show(key: StoredKey): Promise<void> {
    const shown = this.watched.get(key);
    if (!shown) return;
    const { owner } = this;
    const value = await this.get(key);
    if (owner === this.owner) shown.set(value);
  }

  /**
   * Tells by the token who is here. What lies under the plain keys was left by a visitor, who is known now, or by an older release.
   * What was of use in another session goes, however that has ended.
   */
  private async recognise(former?: Promise<string>): Promise<string> {
    const login = readToken(await this.get('access_token'))?.data.id_login ?? '';
    await former;
    try {
      const { keys } = await Preferences.keys();
      // Each session files something at once: a person who has nothing at the start comes from an older release, and owns all of it.
      const isHis = former || keys.some((place) => place.endsWith(`@${login}`)) ? isTakenAlong : isPersonal;
      await Promise.all(
        keys.map((place) => {
          const [key = '', owner] = place.split('@');
          if (endsWithSession(key)) return owner === login ? undefined : this.queue(place, () => Preferences.remove({ key: place }));
          return login && isHis(place) ? this.handOver(place, login) : undefined;
        }),
      );
    } catch (error) {
      console.error(error);
    }
    return login;
  }

  private handOver(key: StoredKey, login: string): Promise<void> {
    return this.queue(key, async () => {
      const left = await this.read(key);
      const place = placeOf(key, login);
      await this.queue(place, async () => Preferences.set({ key: place, value: JSON.stringify(joined(await this.read(place), left)) }));
      await Preferences.remove({ key });
    });
  }

  private async inTurn<R>(key: StoredKey, step: (place: string) => Promise<R>): Promise<R> {
    const place = isPersonal(key) ? placeOf(key, await this.owner) : key;
    return this.queue(place, () => step(place));
  }

  /** One step after the other for each place; a step that failed doesn't hold up the next. */
  private queue<R>(place: string, step: () => Promise<R>): Promise<R> {
    const before = this.queues.get(place) ?? Promise.resolve();
    const result = before.then(step, step);
    this.queues.set(place, result);
    const forget = () => {
      if (this.queues.get(place) === result) this.queues.delete(place);
    };
    result.then(forget, forget);
    return result;
  }
}
