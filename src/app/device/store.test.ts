/*
 * Checks that the store runs changes to one key in order, copes with unreadable values, and files
 * personal values under the login in the token. The tests sign people in and out through the
 * store, then look at what each finds. A second `DeviceStore` over the same `localStorage` plays
 * the app's next start.
 */
import { TestBed } from '@angular/core/testing';
import { doctor, patient, settled, tokenOf } from '../../testing/test-app';
import { DeviceStore } from './store';

describe('DeviceStore', () => {
  let store: DeviceStore;

  beforeEach(() => {
    // Must come before `inject`: a new store starts at once to read the token that tells whose
    // values it holds.
    localStorage.clear();
    store = TestBed.inject(DeviceStore);
  });

  it('keeps every change when several are made at once', async () => {
    const add = (item: string) => store.update('hisPharmacie', (old) => [...(old ?? []), item]);
    // Started without waiting, and `get` queues behind all five. `set` replaces the list in its
    // turn, so 1 and 2 are gone, and 3 and 4 join 7.
    const changes = [add('1'), add('2'), store.set('hisPharmacie', ['7']), add('3'), add('4')];
    expect(await store.get('hisPharmacie')).toEqual(['7', '3', '4']);
    expect(await Promise.all(changes)).toEqual([['1'], ['1', '2'], undefined, ['7', '3'], ['7', '3', '4']]);
  });

  it('goes on after a change that failed, which reports its failure', async () => {
    const failed = store.update('lang', () => {
      throw new Error('no');
    });
    // Started before the failure is awaited, so it stands in the queue behind the failing step.
    // Nothing is stored, so `old` is null and the result `null!`.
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
    // Goes past the store, which would write valid JSON. `fr` lacks its quotes, so parsing fails
    // and counts as nothing stored.
    if (stored !== null) localStorage.setItem('CapacitorStorage.lang', stored);
    expect(await store.get('lang')).toBeNull();
    await store.set('lang', 'ar');
    expect(await store.get('lang')).toBe('ar');
  });

  it('keeps false, 0 and the empty text apart from nothing', async () => {
    // A test for truth in place of `??` in the store's `set` would turn these three into null.
    for (const value of [false, 0, '']) {
      await store.set('banner_game', value);
      expect(await store.get('banner_game')).toBe(value);
    }
    await store.remove('banner_game');
    expect(await store.get('banner_game')).toBeNull();
  });

  // Goes through the store, since its own change of `access_token` makes it work out the owner
  // anew.
  const signIn = (who: typeof patient | null) => (who ? store.set('access_token', tokenOf(who)) : store.remove('access_token'));

  it('gives each person his own, and a visitor nothing of theirs', async () => {
    const seen: unknown[] = [];
    const shown = store.live('hisPharmacie');
    for (const who of [patient, null, doctor, null, patient]) {
      await signIn(who);
      await settled();
      // Looks before writing, so the first four rounds find nothing; the fifth finds what the
      // patient wrote in the first.
      seen.push([await store.get('hisPharmacie'), shown(), await store.get('code')]);
      if (who) await Promise.all([store.set('hisPharmacie', [who.id_login]), store.set('code', [1])]);
    }
    const nothing = [null, null, null];
    expect(seen).toEqual([nothing, nothing, nothing, nothing, [['31'], ['31'], [1]]]);
  });

  it('keeps what is of use in one session no longer than that, also after an end that it hasn’t seen', async () => {
    const left = () => Object.keys(localStorage).filter((key) => /Notifications|dr4/.test(key));
    const write = () =>
      Promise.all([store.set('Notifications', '["Amira, 10:00"]'), store.set('dr4', [{ from: 'pt7', to: 'dr4', msg: 'x' }])]);
    await signIn(doctor);
    await write();
    await signIn(doctor);
    expect(left()).toHaveLength(2);
    await signIn(null);
    expect(left()).toEqual([]);
    await signIn(doctor);
    await write();
    localStorage.removeItem('CapacitorStorage.access_token');
    // What comes too late, when nobody is signed in any more.
    localStorage.setItem('CapacitorStorage.Notifications', '["Amira, 10:00"]');
    store = TestBed.runInInjectionContext(() => new DeviceStore());
    // `code` is personal, so this read waits until the new store knows the owner and has cleared
    // up.
    await store.get('code');
    expect(left()).toEqual([]);
  });

  it('keeps what was begun in a session with it, though the session ends meanwhile', async () => {
    await signIn(patient);
    // The update takes up the owner before the sign-out replaces it, so `gps` lands under the
    // patient's login, not with the visitor.
    const [written, left] = [store.update('hisPharmacie', () => ['gps']), signIn(null)];
    await Promise.all([written, left]);
    expect(await store.get('hisPharmacie')).toBeNull();
    await signIn(patient);
    expect(await store.get('hisPharmacie')).toEqual(['gps']);
  });

  it('takes a visitor’s marks to the account that he signs in to, beside those that lie there', async () => {
    // The id is the first character: `1 as it was` and `1 now` are the same doctor, of whom the
    // visitor's later mark stays.
    const doctors = (...names: string[]) => names.map((name) => ({ id: name[0]!, name, speciality: '' }));
    await signIn(patient);
    await store.set('docFavoris', doctors('1 as it was', '2'));
    await store.set('gouv', 'Tunis');
    await signIn(null);
    await store.set('docFavoris', doctors('3', '1 now'));
    await store.set('gouv', 'Sfax');
    await signIn(patient);
    expect({ doctors: (await store.get('docFavoris'))?.map(({ name }) => name), governorate: await store.get('gouv') }).toEqual({
      doctors: ['2', '3', '1 now'],
      governorate: 'Sfax',
    });
    await signIn(null);
    expect({ doctors: await store.get('docFavoris'), governorate: await store.get('gouv') }).toEqual({ doctors: null, governorate: null });
  });

  it('leaves a visitor’s booking to him, unless he signs in from there', async () => {
    const booking = { doctor: { id: '4', name: 'Salma', speciality: '' }, date: '05-02-2026', time: '09:30', name: 'Awa' };
    await store.set('RdvNonConfirm', booking);
    const found: unknown[] = [];
    const look = async () => found.push((await store.get('RdvNonConfirm'))?.name ?? null);
    for (const who of [patient, null]) {
      await signIn(who);
      await look();
    }
    await signIn(doctor);
    // Signing in alone leaves the booking under the plain key, as the patient's round showed; this
    // call moves it to the doctor.
    await store.takeAlong('RdvNonConfirm');
    for (const who of [doctor, null]) {
      await signIn(who);
      await look();
    }
    expect(found).toEqual([null, 'Awa', 'Awa', null]);
  });

  it('takes what an older release has left as that of the person who is signed in', async () => {
    // A start of its own, after the first one.
    await store.get('code');
    // Plain keys without a login. As no key ends with the doctor's login, the new store gives him
    // the personal ones; `lang` is shared and stays where it is.
    const left = { access_token: tokenOf(doctor), 'fiche-patient': { lname: 'Awa' }, lang: 'ar' };
    for (const [key, value] of Object.entries(left)) localStorage.setItem(`CapacitorStorage.${key}`, JSON.stringify(value));
    store = TestBed.runInInjectionContext(() => new DeviceStore());
    const found: boolean[] = [];
    for (const who of [doctor, null, patient]) {
      await signIn(who);
      found.push((await store.get('fiche-patient')) !== null);
    }
    expect({ found, lang: await store.get('lang') }).toEqual({ found: [true, false, false], lang: 'ar' });
  });
});
