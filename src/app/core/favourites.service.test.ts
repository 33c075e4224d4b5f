import { TestBed } from '@angular/core/testing';
import { settled, TestApp } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import type { Stored } from '../device/stored-keys';
import { Favourites } from './favourites.service';

it.each([
  ['docFavoris', { id: 7 }, { id: '7' }, true],
  ['docFavoris', { id: 7 }, { id: '8' }, false],
  // Proposed by the assistant, an article may have another number besides.
  ['magFavoris', { id_mag: '12' }, { id_mag: '12', id: '900' }, true],
] as const)('with %s %j kept, %j is a favourite: %s', async (key, kept, seen, is) => {
  new TestApp();
  const favourites = TestBed.inject(Favourites);
  await TestBed.inject(DeviceStore).set(key, [kept] as unknown as Stored<typeof key>);
  favourites.has(key, seen as never);
  await settled();
  expect(favourites.has(key, seen as never)).toBe(is);
  expect(await favourites.toggle(key, seen as never)).toBe(!is);
});
