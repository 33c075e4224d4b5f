import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subscription } from 'rxjs';
import { doctor, formOf, patient, settled, TestApp, tokenOf } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import { LanguageService } from './language.service';
import { Session } from './session.service';
import { StatusMessages } from './status-messages';
import { StoreService } from './store.service';

const errorTexts = { session: 'Session expirée', noDispo: 'Congé', blocked: 'Déjà pris', wifi: 'Réessayez', login: 'Refusé' };

describe('Session', () => {
  let app: TestApp;
  let auth: Session;
  let device: DeviceStore;

  beforeEach(async () => {
    vi.stubGlobal('fetch', () => Promise.resolve({ json: () => Promise.resolve({ 'Erreur-status': errorTexts }) }));
    app = new TestApp();
    auth = TestBed.inject(Session);
    device = TestBed.inject(DeviceStore);
    await TestBed.inject(LanguageService).choose('fr');
  });

  it.each([{ response: 'ok' }, { response: { jwt: 'abc' } }, { response: { jwt: tokenOf({ ...patient, id_patient: '' }) } }, null])(
    'opens no session for the log-in reply %j',
    async (reply) => {
      const login = vi.fn();
      auth.login({ email: 'a', password: 'b' }).then(login, login);
      app.requests('login/')[0]!.flush(reply);
      await settled();
      expect(login).toHaveBeenCalledExactlyOnceWith(expect.any(Error));
      expect(TestBed.inject(StatusMessages).dialogServiceData().text).toBe(errorTexts.wifi);
      expect(auth.isAuthenticated()).toBe(false);
      expect(await device.get('access_token')).toBeNull();
    },
  );

  it('starts as a visitor when the stored token can’t be read, in French when the stored language is none', async () => {
    await device.set('access_token', 'abc');
    await device.set('lang', '../data/country');
    await auth.checkToken(false);
    expect(await device.get('access_token')).toBeNull();
    expect(TestBed.inject(LanguageService).langDetect()).toBe('fr');
    expect(app.opened).toEqual([{ path: '/user-dashbord', query: {} }]);
  });

  it('keeps the address of a log-in to itself once that session is over', async () => {
    void auth.login({ email: 'a', password: 'b' });
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(patient) } });
    await settled();
    const [echo] = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/outside/ip'));
    await auth.logout();
    echo!.flush({ ip: '1.2.3.4' });
    await settled();
    expect(app.requests('updateUserInfo/')).toEqual([]);
  });

  it('leaves nothing of the former user behind', async () => {
    await app.signedIn(patient);
    await auth.checkToken(true);
    const bus = TestBed.inject(StoreService);
    const listeners = (bus.subChannel = new Subscription());
    bus.favorisList.next([{ id_doctor: '4' }]);
    bus.ChatLogin.next(true);
    await auth.logout();
    expect(listeners.closed).toBe(true);
    expect(bus.subChannel).toBeNull();
    expect([bus.favorisList.value, bus.ChatLogin.value]).toEqual([[], false]);
    expect(formOf(app.requests('fcmNotif/')[0]!)).toEqual({ id_login: '31', action: 'delete', api_key: 'sandbox', os: 'android' });
    expect(app.opened.at(-1)?.path).toBe('/new-login');
  });

  const secretary = { ...doctor, id_login: '13', id_secretary: '2' };
  it.each([
    ['a patient and then a doctor', patient, doctor, false, []],
    ['a doctor and then a patient', doctor, patient, false, []],
    ['a doctor and then his secretary', doctor, secretary, false, []],
    ['a secretary and then, after her session expired, a patient', secretary, patient, true, []],
    ['the same patient again', patient, patient, false, ['docFavoris']],
    ['the same doctor, whose session expired', doctor, doctor, true, ['code', 'docFavoris']],
  ])('keeps on a phone used by %s what belongs to who is there', async (_, first, next, expired, found) => {
    const own = ['RdvNonConfirm', 'User_telemed', 'code', 'docFavoris', 'dr4', 'googleUser', 'pt7'];
    const kept = () => own.filter((key) => localStorage.getItem(`CapacitorStorage.${key}`) !== null);
    for (const key of own) localStorage.setItem(`CapacitorStorage.${key}`, '"private"');
    await app.signedIn(first);
    await auth.checkToken(true);
    await auth.logout({ expired });
    expect(kept()).toEqual(expired ? ['code', 'docFavoris'] : ['docFavoris']);
    void auth.login({});
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(next) } });
    await settled();
    expect([auth.isAuthenticated(), kept(), await device.get('lang')]).toEqual([true, found, 'fr']);
  });
});
