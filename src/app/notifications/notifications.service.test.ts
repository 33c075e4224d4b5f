import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { doctor, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { Notices } from '../device/notices';
import { Pushes } from '../device/pushes';
import type { PushMessage } from '../records/push-message';
import type { SessionIdentity } from '../records/session';
import { Session } from '../core/session.service';
import { NotificationsService } from './notifications.service';
import { Panels } from '../core/panels.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { StoreService } from '../core/store.service';
import { Occupied } from './occupied.service';

describe('NotificationsService', () => {
  let messages: Subject<PushMessage>;
  let tokenChanges: Subject<string>;
  let taps: Subject<number>;
  const showNotice = vi.fn((_notice: { id: number }) => Promise.resolve(true));
  let occupied = false;
  const subscribe = vi.fn(() => Promise.resolve());
  let app: TestApp;

  beforeEach(() => {
    messages = new Subject();
    tokenChanges = new Subject();
    taps = new Subject();
    occupied = false;
    showNotice.mockClear();
    subscribe.mockClear();
    const pushes = {
      messages, tokenChanges, subscribe, launchMessage: () => Promise.resolve(null),
      allowed: () => Promise.resolve(true), token: () => Promise.resolve('t1'),
    };
    app = new TestApp([{ path: 'user-agenda', children: [] }, { path: 'user-favoris', children: [] }], [
      { provide: Pushes, useValue: pushes }, { provide: Notices, useValue: { taps, show: showNotice } }, { provide: Occupied, useValue: { now: () => occupied } },
    ]);
  });

  async function start(identity?: SessionIdentity): Promise<void> {
    if (identity) await app.signedIn(identity);
    const service = TestBed.inject(NotificationsService);
    await TestBed.inject(Session).checkToken(true);
    await service.start();
    await settled();
    app.opened.length = 0;
  }

  async function push(type: string, detail: unknown = {}, tapped = true): Promise<void> {
    messages.next({ data: { type, detail: typeof detail === 'string' ? detail : JSON.stringify(detail) }, body: 'Bonjour', tapped });
    await settled();
  }

  it.each([
    ['/inbox', doctor, { path: '/doctor-dash', query: { mode: 'background', path: '/inbox', data: '{"id":"1"}' } }],
    ['/user-agenda', doctor, { path: '/doctor-dash', query: { mode: 'background', path: '/user-agenda', data: '{"id":"1"}' } }],
    ['/user-agenda', patient, { path: '/user-agenda', query: {} }],
    ['/user-favoris', patient, { path: '/user-favoris', query: {} }],
    ['/nowhere', patient, undefined],
    ['//elsewhere.example', patient, undefined],
    ['/user-agenda', undefined, { path: '/new-login', query: {} }],
    ['/user-favoris', undefined, undefined],
    ['/user-chat', undefined, { path: '/new-login', query: {} }],
  ])('leads %s to the screen of the role', async (type, identity, screen) => {
    await start(identity);
    await push(type, { id: '1', ...(type === '/user-chat' && { option: '{}' }) });
    expect(app.opened.at(-1)).toEqual(screen);
  });

  it('opens a tapped message, and shows one that arrives in the open app for four seconds', async () => {
    await start(patient);
    const detail = { id: '12', option: JSON.stringify({ name: 'Dr Ben Salah', speciality: 'Cardiologue', img: 'x.jpg' }) };
    await push('/user-chat', detail);
    expect(app.opened).toEqual([{ path: '/user-chat', query: { id: '12', nom: 'Dr Ben Salah', specialite: 'Cardiologue', img: 'x.jpg' } }]);
    for (const option of [undefined, 'null', '{']) await push('/user-chat', { id: '12', option });
    expect(app.opened).toHaveLength(1);
    await push('/user-chat', detail, false);
    expect(TestBed.inject(StoreService).newMsg.value).toEqual({ name: 'Dr Ben Salah', txt: 'Bonjour', img: 'x.jpg' });
  });

  it('interrupts nobody: what arrives meanwhile waits among the notices, and its tap leads there', async () => {
    await start(doctor);
    occupied = true;
    await push('/agenda', {}, false);
    expect(app.opened).toEqual([]);
    // The taken time is no longer offered, all the same.
    expect(TestBed.inject(StoreService).DashDoctorReciver.value).toEqual({ action: 'refresh' });
    taps.next(1);
    taps.next(showNotice.mock.calls[0]![0].id);
    await settled();
    expect(app.opened.at(-1)).toMatchObject({ path: '/doctor-dash', query: { path: '/agenda', mode: 'background' } });
    occupied = false;
    await push('/statistique', {}, false);
    expect(app.opened.at(-1)).toMatchObject({ query: { path: '/statistique', mode: 'foreground' } });
    expect(showNotice).toHaveBeenCalledOnce();
  });

  it('takes over the keys that a push brings to the configuration, and only an object', async () => {
    await start();
    const config = TestBed.inject(RemoteConfigService);
    await push('/remote-config-updated', '{"API_KEY":"old","youtube_key":"kept"}');
    await push('/remote-config-updated', '{"API_KEY":"new"}');
    for (const text of ['null', '"text"', '[]', '{']) await push('/remote-config-updated', text);
    expect(config.getCurrentAppRemoteConfigStatus()).toEqual({ API_KEY: 'new', youtube_key: 'kept' });
  });

  it('opens the game that a push names, and none by a push that can’t be read', async () => {
    await start();
    const game = vi.spyOn(TestBed.inject(Panels), 'game').mockResolvedValue();
    for (const detail of [{ game: 'slot' }, {}, '{']) await push('/quenna', detail);
    expect(game.mock.calls).toEqual([['slot'], ['wheel']]);
  });

  it('asks the server only for ids', async () => {
    await start();
    await push('/magazine', { id: '1;drop' });
    await push('/magazine', { id: 15 });
    expect(app.requests('magazine/').map(({ request }) => (request.body as FormData).get('id'))).toEqual(['15']);
  });

  it('tells the server of a new token while somebody is signed in', async () => {
    await start(patient);
    expect(subscribe.mock.calls.flat()).toEqual(['android', 'remote-config-updated', 'banners']);
    tokenChanges.next('t2');
    expect(formOf(app.requests('fcmNotif/')[0]!)).toMatchObject({ action: 'refresh', id_login: '31', fcm_token: 't2' });
  });
});
