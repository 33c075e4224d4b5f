import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import french from '../../assets/i18n/fr.json';
import { speakFrench } from '../../testing/screen';
import { patient, settled, TestApp, tokenOf } from '../../testing/test-app';
import { DeviceStore } from '../device/store';
import { LanguageService } from './language.service';
import { Panels } from './panels';
import { Requests } from './requests.service';
import { Session } from './session.service';
import { StatusMessages } from './status-messages';
import { WayIn } from './way-in.service';
import { Writing } from './writing.service';

const errorTexts = french['Erreur-status'];

describe('Session', () => {
  let app: TestApp;
  let auth: Session;
  let device: DeviceStore;

  beforeEach(async () => {
    app = new TestApp();
    auth = TestBed.inject(Session);
    device = TestBed.inject(DeviceStore);
    await speakFrench();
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
    await auth.checkToken();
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

  it.each([
    ['the same person', patient, 'abc'],
    ['somebody else', { ...patient, id_login: '32' }, null],
  ])('leads %s to the teleconsultation whose link was followed when the session ended by itself: %s', async (_, next, telekey) => {
    const wayIn = TestBed.inject(WayIn);
    await app.signIn(patient);
    wayIn.telekey = 'abc';
    TestBed.inject(Requests).expired.next(false);
    await settled();
    void auth.login({ email: 'a', password: 'b' });
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(next) } });
    await settled();
    expect(wayIn.telekey).toBe(telekey);
  });

  it('lets an expired session go on as long as somebody waits or talks, and tells him what was not done', async () => {
    await app.signIn(patient);
    const refuse = async (quiet?: { quiet: true }) => {
      const asked = TestBed.inject(Requests)
        .read('inbox/', {}, quiet)
        .catch(() => undefined);
      app.requests('inbox/')[0]!.flush('', { status: 401, statusText: 'Unauthorized' });
      await asked;
      await settled();
    };
    const told = () => TestBed.inject(StatusMessages).PopUpShow.value;
    const waiting = auth.hold();
    await refuse({ quiet: true });
    expect([auth.isAuthenticated(), told()]).toEqual([true, false]);
    await refuse();
    expect([auth.isAuthenticated(), told()]).toEqual([true, true]);
    // He is called.
    waiting();
    const talking = auth.hold();
    await settled();
    expect(auth.isAuthenticated()).toBe(true);
    talking();
    await settled();
    expect(auth.isAuthenticated()).toBe(false);
  });

  it('ends no session in which another window of the browser is in a call', async () => {
    await app.signIn(patient);
    const held = [{ name: 'session' }];
    const locks = { query: () => Promise.resolve({ held }) };
    vi.stubGlobal('navigator', Object.assign(Object.create(navigator) as object, { locks }));
    const { expired } = TestBed.inject(Requests);
    expired.next(false);
    await settled();
    expect(auth.isAuthenticated()).toBe(true);
    held.pop();
    expired.next(false);
    await settled();
    expect(auth.isAuthenticated()).toBe(false);
  });

  it('leaves nothing of the former user behind', async () => {
    await app.signIn(patient);
    await device.set('live-call', { id: '8', since: 1 });
    await auth.logout();
    expect(app.opened.at(-1)?.path).toBe('/new-login');
    await device.set('access_token', tokenOf(patient));
    expect(await device.get('live-call')).toBeNull();
  });
});

it.each([
  ['goes on with it once he has signed in again', { ...patient, id_token: 'new-secret' }, []],
  ['leaves it', null, ['/new-login']],
  ['leaves it to somebody else who signs in', { ...patient, id_login: '32' }, ['/new-login']],
])('who is writing when his session ends %s', async (_, next, opened) => {
  const closing = new Subject<void>();
  const signInAgain = vi.fn(() => ({ closed: firstValueFrom(closing) }));
  const app = new TestApp([], [{ provide: Panels, useValue: { signInAgain } }]);
  await app.signIn(patient);
  vi.spyOn(TestBed.inject(Writing), 'hasText').mockReturnValue(true);
  const [auth, requests] = [TestBed.inject(Session), TestBed.inject(Requests)];
  const polls = [1, 2, 3].map(() => requests.read('inbox/', {}, { quiet: true }));
  const [first, second, late] = app.requests('inbox/');
  const refuse = async (poll = first) => {
    poll!.flush('', { status: 401, statusText: 'Unauthorized' });
    await settled();
  };
  await refuse();
  await refuse(second);
  expect([signInAgain.mock.calls.length, auth.isAuthenticated(), app.opened]).toEqual([1, true, []]);
  if (next) {
    void auth.login({ email: 'a', password: 'b' });
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(next) } });
    await settled();
  }
  closing.next();
  await refuse(late);
  await Promise.all(polls);
  expect([auth.medecin()?.data, app.opened.map(({ path }) => path)]).toEqual([next ?? undefined, opened]);
  expect(await TestBed.inject(DeviceStore).get('access_token')).toBe(next && tokenOf(next));
});
