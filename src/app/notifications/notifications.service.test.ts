/*
 * Drives NotificationsService from outside, with pushes, token changes, taps on notices and
 * returns of the network, and checks what comes of them: screens opened, dashboard panes, notices
 * shown and requests sent. The device side is replaced by subjects and mocks that the tests
 * control through the variables at the top. A test usually calls `start` with a doctor, a patient
 * or nobody, and then `push`. Both wait until pending work has settled, so the expectations can
 * follow directly.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { broken, doctor, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { ThirdPartyApiService } from '../account/third-party-api.service';
import { Dashboard, PaneIndex, panes } from '../core/dashboard.service';
import { Occupied } from '../core/occupied.service';
import { Panels } from '../core/panels';
import { PopUps } from '../core/pop-ups.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { UnreadCounts } from '../core/unread-counts.service';
import { Connectivity } from '../device/network';
import { Notices } from '../device/notices';
import { Pushes } from '../device/pushes';
import { RemoteConfiguration } from '../device/remote-configuration';
import { MessageNotices } from '../live/message-notices.service';
import type { PushMessage } from '../records/push-message';
import type { SessionIdentity } from '../records/session';
import { NotificationsService } from './notifications.service';

describe('NotificationsService', () => {
  let messages: Subject<PushMessage>;
  let tokenChanges: Subject<string>;
  let taps: Subject<Record<string, string>>;
  // The parameter is unused but typed, so that a test can read `about` back from the recorded
  // calls.
  const showNotice = vi.fn((_notice: { about: Record<string, string> }) => Promise.resolve(true));
  // Read by the Occupied stub at the moment of the call, so a test can change it after the service
  // has started.
  let occupied = false;
  const subscribe = vi.fn(() => Promise.resolve());
  const clear = vi.fn(() => Promise.resolve());
  let token = 't1';
  // Made once for the whole suite, unlike the three subjects above, which beforeEach renews.
  const online = new Subject<boolean>();
  const config = { fetchAndActivate: () => Promise.resolve(), text: () => Promise.resolve('{"API_KEY":"fetched"}') };
  let app: TestApp;

  beforeEach(() => {
    messages = new Subject();
    tokenChanges = new Subject();
    taps = new Subject();
    occupied = false;
    token = 't1';
    showNotice.mockClear();
    clear.mockClear();
    subscribe.mockClear();
    const pushes = {
      messages,
      tokenChanges,
      subscribe,
      // No message launched the app, so whatever opens later comes from the pushes of the test.
      launchMessage: () => Promise.resolve(null),
      allowed: () => Promise.resolve(true),
      token: () => Promise.resolve(token),
      // Forgetting swaps the token for "t2", so a test can tell the address given up from the one
      // after it; `void` makes the promise resolve to undefined.
      forgetToken: () => Promise.resolve(void (token = 't2')),
    };
    app = new TestApp(
      [
        { path: 'user-agenda', children: [] },
        { path: 'user-favoris', children: [] },
      ],
      [
        { provide: Pushes, useValue: pushes },
        { provide: Notices, useValue: { taps, show: showNotice, clear } },
        { provide: Occupied, useValue: { now: () => occupied } },
        { provide: Connectivity, useValue: { changes: online } },
        { provide: RemoteConfiguration, useValue: config },
      ],
    );
  });

  // Without an identity the service starts for a visitor. The order matters: the sign-in and the
  // check of the session come before service.start(), which therefore meets a session that is
  // already known.
  async function start(identity?: SessionIdentity): Promise<void> {
    if (identity) await app.signedIn(identity);
    const service = TestBed.inject(NotificationsService);
    await TestBed.inject(Session).checkToken();
    await service.start();
    await settled();
    // Emptied in place, so that screens opened during the start don't count in the test.
    app.opened.length = 0;
  }

  // A detail given as text is sent unchanged, which lets a test send broken JSON; anything else is
  // serialised first. Pushes count as tapped unless the test says otherwise.
  async function push(type: string, detail: unknown = {}, tapped = true): Promise<void> {
    messages.next({
      data: { type, detail: typeof detail === 'string' ? detail : JSON.stringify(detail) },
      title: 'Dr Salah',
      body: 'Bonjour',
      tapped,
    });
    await settled();
  }

  // The same type leads to different places: "/user-agenda" opens the dashboard for a doctor, the
  // agenda with the id for a patient and the login for a visitor. An unknown type, or one that
  // looks like another host, opens nothing, hence undefined.
  it.each([
    ['/inbox', doctor, { path: '/doctor-dash', query: {} }],
    ['/user-agenda', doctor, { path: '/doctor-dash', query: {} }],
    ['/user-agenda', patient, { path: '/user-agenda', query: { id: '1' } }],
    ['/user-favoris', patient, { path: '/user-favoris', query: {} }],
    ['/nowhere', patient, undefined],
    ['//elsewhere.example', patient, undefined],
    ['/user-agenda', undefined, { path: '/new-login', query: {} }],
    ['/user-favoris', undefined, { path: '/user-dashbord', query: {} }],
    ['/user-chat', undefined, { path: '/new-login', query: {} }],
  ])('leads %s to the screen of the role', async (type, identity, screen) => {
    await start(identity);
    // Spreading false adds no property, so only "/user-chat" gets an option.
    await push(type, { id: '1', ...(type === '/user-chat' && { option: '{}' }) });
    expect(app.opened.at(-1)).toEqual(screen);
  });

  // The detail may be empty or broken and the pane is still found by the type alone. "constructor"
  // is a name that plain objects inherit, so it must not pass for a known type; it ends at the
  // agenda. A `rooting` is handed on only when it is text: "avis" is, 5 is not.
  it.each<[string, string, PaneIndex, string?]>([
    ['/inbox', '{"id":"1"}', panes.inbox],
    ['/questions', '', panes.questions],
    ['/statistique', '{', panes.statistics],
    ['/parametre', '{}', panes.settings],
    ['/parametre', '{"rooting":"avis"}', panes.settings, 'avis'],
    ['/parametre', '{"rooting":5}', panes.settings],
    ['/notifications', '', panes.agenda],
    ['constructor', '{}', panes.agenda],
  ])('a message of the type %s with the detail %s leads a doctor to pane %i', async (type, detail, pane, wanted) => {
    await start(doctor);
    const dashboard = TestBed.inject(Dashboard);
    // Begins at a pane that no row expects, so the pane found afterwards must come from the push.
    dashboard.select(panes.wallet);
    await push(type, detail);
    // toEqual treats a missing property like an undefined one, so the rows without `wanted` demand
    // that nothing is handed on.
    expect(dashboard.visit()).toEqual({ index: pane, rootNotification: wanted });
  });

  it('opens a tapped message, and announces one that arrives in the open app', async () => {
    await start(patient);
    // `option` is JSON inside JSON: it is text here already, and `push` serialises the detail
    // around it once more.
    const detail = { id: '12', option: JSON.stringify({ name: 'Dr Ben Salah', speciality: 'Cardiologue', img: 'x.jpg' }) };
    await push('/user-chat', detail);
    // The conversation finds out by itself who that is.
    for (const option of [undefined, 'null', '{']) await push('/user-chat', { id: '12', option });
    // One opening with a full option and three with a missing, null or broken one give four equal
    // entries: only the id goes into the address.
    expect(app.opened).toEqual(Array(4).fill({ path: '/user-chat', query: { id: '12' } }));
    // Not tapped, so the message is announced through newMsg, with name, picture and speciality
    // taken from the option.
    await push('/user-chat', detail, false);
    const { newMsg } = TestBed.inject(MessageNotices);
    expect(newMsg()).toEqual({ id: '12', name: 'Dr Ben Salah', txt: 'Bonjour', img: 'x.jpg', speciality: 'Cardiologue' });
    // Without an option the title of the push, "Dr Salah", serves as the name.
    await push('/user-chat', { id: '12' }, false);
    expect(newMsg()).toMatchObject({ name: 'Dr Salah', txt: 'Bonjour' });
  });

  it.each([
    ['/user-chat', { id: '12', option: '{}' }, patient, { path: '/user-chat', query: { id: '12' } }],
    ['/user-agenda', {}, patient, { path: '/user-agenda', query: {} }],
    ['/inbox', {}, doctor, { path: '/doctor-dash', query: {} }],
  ])('asks whoever taps %s to sign in, and leads him on after that, once', async (type, detail, identity, screen) => {
    await start();
    await push(type, detail);
    expect(app.opened.at(-1)).toEqual({ path: '/new-login', query: {} });
    await app.signIn(identity);
    const thirdParty = TestBed.inject(ThirdPartyApiService);
    // Runs the step that was kept for after the login. The null expected below shows that it is
    // used up, so a later login isn't led there again.
    await thirdParty.loginFromRequired()?.lead?.();
    expect({ screen: app.opened.at(-1), afterLogin: thirdParty.loginFromRequired() }).toEqual({ screen, afterLogin: null });
  });

  it('interrupts nobody: what arrives meanwhile waits among the notices, and its tap leads there', async () => {
    await start(doctor);
    occupied = true;
    await push('/agenda', {}, false);
    // The push wasn't tapped and the doctor is occupied, so no screen may open.
    expect(app.opened).toEqual([]);
    // The taken time is no longer offered, all the same.
    expect(app.requests('appointments/')).toHaveLength(1);
    // Feeds the notice's own `about` back as the tap, which proves that it holds enough to find
    // the way. `occupied` is still true here: a tap leads on regardless.
    taps.next(showNotice.mock.calls[0]![0].about);
    await settled();
    expect({ screen: app.opened.at(-1)?.path, pane: TestBed.inject(Dashboard).index() }).toEqual({
      screen: '/doctor-dash',
      pane: panes.agenda,
    });
    // Once the doctor is free, an untapped push moves the dashboard at once, and the count of
    // notices stays at one.
    occupied = false;
    await push('/statistique', {}, false);
    expect(TestBed.inject(Dashboard).index()).toBe(panes.statistics);
    expect(showNotice).toHaveBeenCalledOnce();
  });

  it('has what is new counted for a patient whom it doesn’t interrupt', async () => {
    await start(patient);
    occupied = true;
    await push('/user-agenda', {}, false);
    // Takes the latest request, as the counts may have been asked for earlier too. Its answer of
    // one notification is what nbNotif must show.
    app.requests('getpatientnotif/').at(-1)!.flush({ notif: 1, msg: 0 });
    await settled();
    expect(TestBed.inject(UnreadCounts).nbNotif()).toBe(1);
  });

  it('lets a push throw the app’s switches, and takes addresses and keys from the remote configuration alone', async () => {
    await start();
    // Of the three values only `call` may get through: "API_KEY" keeps the fetched value and the
    // pushed address doesn't appear at all.
    await push('/remote-config-updated', '{"API_KEY":"pushed","google_synch_url":"https://elsewhere.example/","call":true}');
    // The first three are valid JSON but no object with switches, and the last can't be parsed;
    // none of them may change the result.
    for (const text of ['null', '"text"', '[]', '{']) await push('/remote-config-updated', text);
    expect(TestBed.inject(RemoteConfigService).getCurrentAppRemoteConfigStatus()).toEqual({ API_KEY: 'fetched', call: true });
  });

  it('shows a visitor nothing that was meant for somebody who was here before', async () => {
    await start();
    const detail = { id: '12', option: '{"name":"Dr Ben Salah"}' };
    // The loop assigns the suite's own variable instead of declaring one, so the Occupied stub
    // answers with it. The visitor is thus tested both free and occupied.
    for (occupied of [false, true])
      for (const type of ['/user-chat', '/user-agenda', '/agenda', '/inbox', '/user-favoris']) await push(type, detail, false);
    expect({ opened: app.opened, notices: showNotice.mock.calls, message: TestBed.inject(MessageNotices).newMsg() }).toEqual({
      opened: [],
      notices: [],
      message: null,
    });
  });

  it('gives up the address of whoever signs out, and tells the server until it has heard', async () => {
    await start(patient);
    // Takes away the request that the start sent, so that `first` below is the one caused by
    // signing out.
    app.requests('fcmNotif/');
    await TestBed.inject(Session).logout();
    await settled();
    // The server must be told the old token "t1", although the device already holds "t2" by then.
    const forget = { id_login: '31', action: 'delete', fcm_token: 't1' };
    const [first] = app.requests('fcmNotif/');
    expect({ sent: formOf(first!), token, cleared: clear.mock.calls.length }).toEqual({
      sent: expect.objectContaining(forget),
      token: 't2',
      cleared: 1,
    });
    // The deletion fails on the server. The user sees no message about it, and the request has to
    // be kept for later.
    first!.flush('', broken);
    await settled();
    expect(TestBed.inject(StatusMessages).PopUpShow.value).toBe(false);
    // The first return of the network repeats the deletion once and succeeds; the second must send
    // nothing more.
    for (const requests of [1, 0]) {
      online.next(true);
      await settled();
      const again = app.requests('fcmNotif/');
      expect(again.map((request) => formOf(request))).toEqual(Array(requests).fill(expect.objectContaining(forget)));
      for (const request of again) request.flush({ response: 'success' });
      await settled();
    }
  });

  // Three pushes make two calls: "slot" as named, "wheel" where the detail names no game, and none
  // for the broken JSON.
  it('opens the game that a push names, and none by a push that can’t be read', async () => {
    await start();
    const game = vi.spyOn(TestBed.inject(Panels), 'game').mockResolvedValue();
    for (const detail of [{ game: 'slot' }, {}, '{']) await push('/quenna', detail);
    expect(game.mock.calls).toEqual([['slot'], ['wheel']]);
  });

  // "1;drop" isn't made of digits alone and causes no request, while the number 15 is accepted and
  // sent as the text "15".
  it('asks the server only for ids', async () => {
    await start();
    await push('/magazine', { id: '1;drop' });
    await push('/magazine', { id: 15 });
    expect(app.requests('magazine/').map((request) => formOf(request)['id'])).toEqual(['15']);
  });

  it('says that what a tapped message is about is gone, and nothing of one that nobody tapped', async () => {
    await start();
    const gone = vi.fn();
    Object.assign(TestBed.inject(PopUps), { gone });
    // The empty answer means that the article is gone. `gone` is never reset, so the expected
    // totals are 0 after the untapped round and 1 after the tapped one.
    for (const tapped of [false, true]) {
      await push('/magazine', { id: 15 }, tapped);
      app.requests('magazine/')[0]!.flush([]);
      await settled();
      expect(gone).toHaveBeenCalledTimes(Number(tapped));
    }
  });

  it('tells the server of a new token while somebody is signed in', async () => {
    await start(patient);
    expect(subscribe.mock.calls.flat()).toEqual(['android', 'remote-config-updated', 'banners']);
    // Nothing is awaited before the check, so the request for "t2" must leave as soon as the token
    // arrives. "t1" comes from the start.
    tokenChanges.next('t2');
    expect(app.requests('fcmNotif/').map((request) => formOf(request))).toMatchObject(
      ['t1', 't2'].map((fcm_token) => ({ action: 'refresh', id_login: '31', fcm_token })),
    );
  });
});
