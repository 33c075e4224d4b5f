import { TestBed } from '@angular/core/testing';
import { environment } from '../../environments/environment';
import { broken, formOf, patient, settled, TestApp } from '../../testing/test-app';
import { Session } from '../core/session.service';
import { UnreadCounts } from '../core/unread-counts.service';
import { MessageNotices } from '../live/message-notices.service';
import { ChannelLibrary, RealtimeChatService } from './realtime-chat.service';

// Tests would load the library's build for servers, which has a socket of its own.
vi.mock('pusher-js', () => import('pusher-js/dist/web/pusher.js' as string));

it.each([
  ['its cluster', undefined, /^wss:\/\/ws-eu\./],
  ['a server of our own', { host: 'chat.example', port: 8443, path: '/a', secure: true }, /^wss:\/\/chat\.example:8443\/a\/app\/k\?/],
  ['the sandbox', { host: 'localhost', port: 4300, path: '/pusher', secure: false }, /^ws:\/\/localhost:4300\/pusher\/app\/k\?/],
])('the channel service is reached at %s', async (_, server, address) => {
  const opened = vi.fn();
  vi.stubGlobal(
    'WebSocket',
    class {
      constructor(url: string) {
        opened(url);
      }
      close = vi.fn();
    },
  );
  const { chat } = environment;
  environment.chat = { key: 'k', cluster: 'eu', server };
  onTestFinished(() => void (environment.chat = chat));
  new TestApp();
  const client = await TestBed.inject(ChannelLibrary).connect();
  await vi.waitFor(() => expect(opened).toHaveBeenCalledWith(expect.stringMatching(address)));
  client.disconnect();
});

describe('RealtimeChatService', () => {
  /** Who hears the events of each channel. */
  let channels: Map<string, ((event: object) => void)[]>;
  let app: TestApp;
  let chat: RealtimeChatService;
  let heard: unknown[];

  beforeEach(async () => {
    channels = new Map();
    const connect = () => {
      const own: string[] = [];
      const subscribe = (name: string) => ({
        bind: (event: string, hear: (event: object) => void) => {
          const place = event === 'chat' ? name : `${name} joined`;
          own.push(place);
          channels.set(place, [...(channels.get(place) ?? []), hear]);
        },
      });
      return Promise.resolve({ subscribe, disconnect: () => own.forEach((name) => channels.delete(name)) });
    };
    app = new TestApp([], [{ provide: ChannelLibrary, useValue: { connect } }]);
    await app.signIn(patient);
    chat = TestBed.inject(RealtimeChatService);
    heard = [];
    chat.chat.subscribe((message) => heard.push(message));
  });

  async function announce(login: string, message: string): Promise<void> {
    channels.get(login)?.forEach((hear) => hear({ message }));
    await settled();
  }

  it('hears one channel, that of whoever is signed in', async () => {
    for (const login of ['77', '77', '78']) {
      chat.initChannel(login);
      await settled();
    }
    await announce('77', '5');
    expect(app.requests('inbox/')).toEqual([]);
    await announce('78', '6');
    const [request, ...more] = app.requests('inbox/');
    expect(more).toEqual([]);
    expect(formOf(request!)).toMatchObject({ action: 'getmsg', id: '78', id_inbox: '6', id_token: patient.id_token });
    request!.flush([{ id_inbox: '6', from_i_login: '12', message: 'Bonjour' }]);
    await settled();
    expect(heard).toMatchObject([{ message: 'Bonjour' }]);
  });

  it('has what is on show ask for messages each time the channel is joined, before which it heard none, and for one that did not come', async () => {
    const asked = vi.fn();
    TestBed.inject(MessageNotices).missed.subscribe(asked);
    chat.initChannel('31');
    await settled();
    for (const times of [1, 2]) {
      await announce('31 joined', '');
      expect(asked).toHaveBeenCalledTimes(times);
    }
    document.dispatchEvent(new Event('visibilitychange'));
    expect(asked).toHaveBeenCalledTimes(3);
    await announce('31', '5');
    app.requests('inbox/')[0]!.flush('', broken);
    await settled();
    expect(asked).toHaveBeenCalledTimes(4);
    // Each time the server says, too, how many wait to be read: its last answer counts.
    const counts = app.requests('getpatientnotif/');
    counts.at(-1)!.flush({ notif: 0, msg: 1 });
    counts[0]!.flush({ notif: 0, msg: 0 });
    await settled();
    expect(TestBed.inject(UnreadCounts).nbMsg()).toBe(1);
  });

  it('is silent after the log-out, also about a message on its way', async () => {
    chat.initChannel('31');
    await settled();
    await announce('31', '5');
    const [request] = app.requests('inbox/');
    void TestBed.inject(Session).logout();
    await settled();
    request!.flush([{ id_inbox: '5', message: 'Résultats' }]);
    await settled();
    expect(heard).toEqual([]);
    expect(channels.size).toBe(0);
  });
});
