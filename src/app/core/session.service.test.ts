/*
 * Checks who counts as signed in after a log-in, a restart, a log-out and a session that has run
 * out. Both groups build a new TestApp for each test and drive Session from outside: a call is
 * started, its recorded request is answered with `flush`, and `settled()` lets the promises finish
 * before the session, the stored token and the opened pages are compared. A log-in can't be
 * awaited before its request is answered, or the test would hang. The second group replaces
 * Panels, so that the test decides when the log-in over the open page closes.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Subject } from 'rxjs';
import french from '../../assets/i18n/fr.json';
import { speakFrench } from '../../testing/screen';
import { patient, settled, TestApp, tokenOf } from '../../testing/test-app';
import { Connectivity } from '../device/network';
import { DeviceStore } from '../device/store';
import type { SessionIdentity } from '../records/session';
import { LanguageService } from './language.service';
import { Panels } from './panels';
import { Requests } from './requests.service';
import { Session } from './session.service';
import { StatusMessages } from './status-messages';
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
      // One spy takes both outcomes: a log-in that went through would call it with undefined, so
      // the Error proves the rejection.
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
    // The log-in doesn't wait for this request, so it is still open at log-out; its answer then
    // finds the stay over and sends nothing on.
    const [echo] = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/outside/ip'));
    await auth.logout();
    echo!.flush({ ip: '1.2.3.4' });
    await settled();
    expect(app.requests('updateUserInfo/')).toEqual([]);
  });

  it('leaves nothing of the former user behind', async () => {
    await app.signIn(patient);
    await device.set('live-call', { id: '8', since: 1 });
    await auth.logout();
    expect(app.opened.at(-1)?.path).toBe('/new-login');
    // The same patient's token is back before the read, so null can't come merely from nobody
    // being signed in.
    await device.set('access_token', tokenOf(patient));
    expect(await device.get('live-call')).toBeNull();
  });
});

describe('a session that ends by itself', () => {
  const closing = new Subject<void>();
  // Each call gets a promise of its own, which settles at the next `closing.next()`; an earlier
  // one is lost to it.
  const signInAgain = vi.fn(() => ({ closed: firstValueFrom(closing) }));
  let app: TestApp;
  let auth: Session;

  beforeEach(async () => {
    signInAgain.mockClear();
    app = new TestApp([], [{ provide: Panels, useValue: { signInAgain } }]);
    auth = TestBed.inject(Session);
    await app.signIn(patient);
  });

  const logIn = async (identity: SessionIdentity) => {
    void auth.login({ email: 'a', password: 'b' });
    app.requests('login/')[0]!.flush({ response: { jwt: tokenOf(identity) } });
    await settled();
  };

  it.each([
    ['goes on with it once he has signed in again', { ...patient, id_token: 'new-secret' }, []],
    ['leaves it', null, ['/new-login']],
    ['leaves it to somebody else who signs in', { ...patient, id_login: '32' }, ['/new-login']],
  ])('over what a patient writes: he %s', async (_, next, opened) => {
    vi.spyOn(TestBed.inject(Writing), 'hasText').mockReturnValue(true);
    const requests = TestBed.inject(Requests);
    const polls = [1, 2, 3].map(() => requests.read('inbox/', {}, { quiet: true }));
    const [first, second, late] = app.requests('inbox/');
    const refuse = async (poll = first) => {
      poll!.flush('', { status: 401, statusText: 'Unauthorized' });
      await settled();
    };
    await refuse();
    // The first refusal has set `signingIn`, and this one returns because of it: two refusals, one
    // panel.
    await refuse(second);
    expect([signInAgain.mock.calls.length, auth.isAuthenticated(), app.opened]).toEqual([1, true, []]);
    if (next) await logIn(next);
    closing.next();
    // This refusal comes after the panel has closed. Where nobody signed in again, the log-out is
    // done by then, and another one would list '/new-login' twice.
    await refuse(late);
    await Promise.all(polls);
    expect([auth.medecin()?.data, app.opened.map(({ path }) => path)]).toEqual([next ?? undefined, opened]);
    expect(await TestBed.inject(DeviceStore).get('access_token')).toBe(next && tokenOf(next));
  });

  it('cuts off nobody who waits or talks: he signs in again as soon as he wants something, or stays as he is', async () => {
    const refuse = async (asked: boolean) => {
      TestBed.inject(Requests).expired.next(asked);
      await settled();
      return [signInAgain.mock.calls.length, auth.isAuthenticated()];
    };
    const waiting = auth.hold();
    expect(await refuse(false)).toEqual([0, true]);
    expect(await refuse(true)).toEqual([1, true]);
    // The panel closes without a log-in, but the hold keeps the session; `expired` stays true, and
    // the next refusal that was asked for opens a second panel.
    closing.next();
    await settled();
    expect(await refuse(true)).toEqual([2, true]);
    const readAgain = vi.fn();
    TestBed.inject(Connectivity).changes.subscribe(readAgain);
    await logIn({ ...patient, id_token: 'new-secret' });
    closing.next();
    expect(readAgain).toHaveBeenCalledExactlyOnceWith(true);
    // Sets `expired` again without a panel. The releases below need that: with false, `endExpired`
    // would return at once and nobody would be signed out.
    expect(await refuse(false)).toEqual([2, true]);
    // He is called.
    waiting();
    // Taken before the microtask of the release above runs, which then finds this new hold and
    // leaves the session open.
    const talking = auth.hold();
    await settled();
    expect(auth.isAuthenticated()).toBe(true);
    talking();
    await settled();
    expect(auth.isAuthenticated()).toBe(false);
  });
});
