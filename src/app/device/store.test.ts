import { TestBed } from '@angular/core/testing';
import { DeviceStore } from './store';

describe('DeviceStore', () => {
  let store: DeviceStore;

  beforeEach(() => {
    localStorage.clear();
    store = TestBed.inject(DeviceStore);
  });

  it('keeps every change when several are made at once', async () => {
    const add = (item: string) => store.update('hisPharmacie', (old) => [...(old ?? []), item]);
    const changes = [add('1'), add('2'), store.set('hisPharmacie', ['7']), add('3'), add('4')];
    expect(await store.get('hisPharmacie')).toEqual(['7', '3', '4']);
    expect(await Promise.all(changes)).toEqual([['1'], ['1', '2'], undefined, ['7', '3'], ['7', '3', '4']]);
  });

  it('goes on after a change that failed, which reports its failure', async () => {
    const failed = store.update('lang', () => {
      throw new Error('no');
    });
    const next = store.update('lang', (old) => `${old}!`);
    await expect(failed).rejects.toThrow('no');
    expect(await next).toBe('null!');
  });

  it.each([
    ['nothing stored', null],
    ['text that is no JSON', 'fr'],
    ['text cut short', '{"id": 1'],
    ['the word undefined', 'undefined'],
  ])('reads %s as null', async (_, stored) => {
    if (stored !== null) localStorage.setItem('CapacitorStorage.lang', stored);
    expect(await store.get('lang')).toBeNull();
    await store.set('lang', 'ar');
    expect(await store.get('lang')).toBe('ar');
  });

  it('keeps false, 0 and the empty text apart from nothing', async () => {
    for (const value of [false, 0, '']) {
      await store.set('banner_game', value);
      expect(await store.get('banner_game')).toBe(value);
    }
    await store.remove('banner_game');
    expect(await store.get('banner_game')).toBeNull();
  });
});
