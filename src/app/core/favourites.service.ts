import { inject, Service } from '@angular/core';
import { DeviceStore } from '../device/store';
import { entryId, type Stored } from '../device/stored-keys';
import { listOf } from './form';

type FavouriteKey = 'docFavoris' | 'medFavoris' | 'magFavoris';
type Favourite<K extends FavouriteKey> = Stored<K>[number];

/** What somebody has marked with a star on this phone: every screen shows the same. */
@Service()
export class Favourites {
  private readonly device = inject(DeviceStore);

  has<K extends FavouriteKey>(key: K, entry: Favourite<K>): boolean {
    return listOf<Favourite<K>>(this.device.live(key)()).some((one) => entryId(one) === entryId(entry));
  }

  /** Adds the entry as the newest, or takes it away; true when it is a favourite now. */
  async toggle<K extends FavouriteKey>(key: K, entry: Favourite<K>): Promise<boolean> {
    let added = false;
    await this.device.update(key, (old) => {
      const list = listOf<Favourite<K>>(old);
      const others = list.filter((one) => entryId(one) !== entryId(entry));
      added = others.length === list.length;
      return (added ? [...others, entry] : others) as Stored<K>;
    });
    return added;
  }
}
