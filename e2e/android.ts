/*
 * Plays the native half of a Capacitor app inside a Playwright browser context. On import it reads
 * the bridge script and lists the plug-ins from their Java and Kotlin sources, by paths relative
 * to the working directory. playAndroid then sets up the network, the answers and the page script,
 * so it has to run before the app's page loads. A call goes from the page's androidBridge through
 * the askAndroid binding to answer, which logs it and looks up a reply; the reply returns through
 * Capacitor.fromNative. answer and emit share the listeners and the waiting events, so an event
 * may come before its listener.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import type { BrowserContext, Page, Route } from '@playwright/test';
import { remoteConfig } from '../sandbox/phone/remote-config.ts';
import type { Sandbox } from '../sandbox/server.ts';

type Data = Record<string, unknown>;
interface Call {
  pluginId: string;
  methodName: string;
  callbackId: string;
  options: Data;
}

/** What a plug-in refuses, with its code. */
export class Refusal extends Error {
  readonly code?: string;

  constructor(message: string, code?: string) {
    super(message);
    this.code = code;
  }
}

export interface Android {
  /** What the app has asked for, as "Plugin.method" and the options. */
  readonly calls: string[];
  /** What it has asked for in vain: no installed plug-in has that on Android. */
  readonly missing: string[];
  /** What the plug-ins answer, by "Plugin.method"; the others answer nothing. */
  readonly answers: Record<string, (options: Data, page: Page) => unknown>;
  /** An event of a plug-in, as "Plugin.event"; it waits until somebody listens. */
  emit(event: string, data: object): Promise<void>;
}

const source = 'node_modules/@capacitor/android/capacitor/src/main';
const bridge = readFileSync(`${source}/assets/native-bridge.js`, 'utf8');

/** The plug-ins and their methods, as their own sources name them. */
const plugins = [
  ...Object.keys((JSON.parse(readFileSync('package.json', 'utf8')) as { dependencies: object }).dependencies).map(
    (name) => `node_modules/${name}/android/src/main`,
  ),
  'android/app/src/main/java',
  `${source}/java/com/getcapacitor/plugin`,
]
  .filter((folder) => existsSync(folder))
  .flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => /\.(java|kt)$/.test(file))
      .map((file) => readFileSync(`${folder}/${file}`, 'utf8')),
  )
  .flatMap((text) => {
    // The m flag lets ^ match at the start of a line, and the s flag lets the lazy dots run across
    // lines to the class. With name = "Share" above class SharePlugin the name is Share; without a
    // name the class name serves. A source without the annotation leaves className undefined and
    // is dropped below.
    const [, named, className] = /^@CapacitorPlugin\b(?:.*?name\s*=\s*"(\w+)")?.*?\bclass\s+(\w+)/ms.exec(text) ?? [];
    const own = [...text.matchAll(/@PluginMethod.*?\b(?:void|fun)\s+(\w+)\s*\(/gs)].map(([, name]) => name);
    // Plug-ins inherit these two from Capacitor's base class, so their own sources need not
    // declare them.
    const methods = ['checkPermissions', 'requestPermissions', ...own].map((name) => ({ name, rtype: 'promise' }));
    return className
      ? [{ name: named ?? className, methods: [{ name: 'addListener', rtype: 'callback' }, { name: 'removeListener' }, ...methods] }]
      : [];
  });

/** Plays the phone under the app: its plug-ins, which allow everything, and the servers of its build, which all are the sandbox. */
export async function playAndroid(context: BrowserContext, { url, world }: Sandbox): Promise<Android> {
  const api = 'https://api.vantu.example';
  const outwards = (text: string) => text.replaceAll(url, api);
  // Swaps the host for the sandbox and keeps path and query. On the meet host /room?x=1 becomes
  // /meet/room?x=1; elsewhere /youtube/v3/search becomes /outside/video/search and /events/a
  // becomes /outside/track/events/a.
  const inwards = (address: string) => {
    const { hostname, pathname, search } = new URL(address);
    // The channel service and the one that knows the videos are some that everybody may use.
    const folder = { 'vantu.example': '/web', 'meet.vantu.example': '/meet' }[hostname] ?? (hostname.startsWith('ws-') ? '/pusher' : '');
    return `${url}${folder}${pathname
      .replace(/^\/youtube\/v3\b/, '/outside/video')
      .replace(/^\/(ip|distances|tiles)\b/, '/outside/$1')
      .replace(/^\/(pages|events)\b/, '/outside/track/$1')}${search}`;
  };
  const passOn = async (route: Route) => {
    // Without maxRedirects 0 the fetch would follow a redirect itself, and the page would never
    // see the new location.
    const answer = await route.fetch({ url: inwards(route.request().url()), maxRedirects: 0 });
    // Turning addresses outwards changes the length of a text, so the old content-length would no
    // longer fit.
    const { 'content-length': _, location, ...headers } = answer.headers();
    const body = /json|html|text/.test(headers['content-type'] ?? '') ? outwards(await answer.text()) : await answer.body();
    await route.fulfill({
      status: answer.status(),
      headers: { ...headers, ...(location && { location: outwards(location) }), 'access-control-allow-origin': '*' },
      body,
    });
  };
  await context.route(/^https:/, (route) =>
    passOn(route)
      .catch(() => route.abort())
      // A page that has gone takes its requests along.
      .catch(() => undefined),
  );
  await context.routeWebSocket(/^wss:/, (socket) => {
    // replace touches the first match only, so http becomes ws and https becomes wss.
    const server = new WebSocket(inwards(socket.url()).replace('http', 'ws'));
    const open = new Promise((resolve) => server.addEventListener('open', resolve));
    // send throws while a WebSocket is still connecting, so early messages wait for open; they
    // keep their order.
    socket.onMessage((message) => void open.then(() => server.send(String(message))));
    server.onmessage = ({ data }: MessageEvent<string>) => socket.send(data);
    server.onclose = () => void socket.close().catch(() => undefined);
    socket.onClose(() => server.close());
    context.on('close', () => server.close());
  });

  // deleteToken changes this 300 ms after it has answered: 'android' becomes 'android anew', and a
  // getToken in between still gives the former one.
  let pushAddress = 'android';
  // One object for both permission calls: a request for ['camera'] sets camera to 'granted' here,
  // leaves the rest at 'prompt', and later checks see it.
  const rights: Data = { camera: 'prompt', microphone: 'prompt', location: 'prompt', preciseLocation: 'prompt', call: 'prompt' };
  const appHash = 'SimVantu+01';
  // The caller gets this same object, and names are looked up at the time of each call, so a test
  // can replace an entry later on. An entry may give a value or a promise, or throw to refuse.
  const answers: Android['answers'] = {
    'App.getInfo': () => ({ id: 'tn.vantu.app', name: 'Vantu', version: '2.9.0', build: '20900' }),
    // A clinic's network: Google's check doesn't pass there.
    'Network.getStatus': () => ({ connected: false, connectionType: 'wifi' }),
    'AppUpdate.getAppUpdateInfo': () => ({ updateAvailability: 1, immediateUpdateAllowed: false }),
    // Where a test fills and reads the phone's memory.
    'Preferences.get': ({ key }, page) => page.evaluate((name) => ({ value: localStorage.getItem(name) }), `CapacitorStorage.${key}`),
    'Preferences.set': ({ key, value }, page) =>
      page.evaluate(([name, text]) => localStorage.setItem(name!, text!), [`CapacitorStorage.${key}`, String(value)]),
    'Preferences.remove': ({ key }, page) => page.evaluate((name) => localStorage.removeItem(name), `CapacitorStorage.${key}`),
    'Preferences.keys': (_, page) =>
      page.evaluate(() => ({ keys: Object.keys(localStorage).flatMap((name) => name.split('CapacitorStorage.')[1] ?? []) })),
    'FirebaseRemoteConfig.getString': ({ key }) => ({ value: remoteConfig(String(key), api) ?? '', source: 2 }),
    'FirebaseMessaging.getToken': () => ({ token: pushAddress }),
    // It answers before the former address is gone.
    'FirebaseMessaging.deleteToken': () => void setTimeout(() => (pushAddress += ' anew'), 300),
    'FirebaseMessaging.checkPermissions': () => ({ receive: 'granted' }),
    'VantuPhone.checkPermissions': () => rights,
    'VantuPhone.requestPermissions': ({ permissions }) =>
      Object.assign(rights, Object.fromEntries((permissions as string[]).map((name) => [name, 'granted']))),
    'VantuPhone.canDrawOver': () => ({ granted: false }),
    'VantuPhone.requestDrawOver': () => ({ granted: false }),
    'VantuPhone.appHash': () => ({ hash: appHash }),
    'VantuPhone.nextText': () =>
      new Promise((resolve) => {
        // Hears only what is sent after the call. Anything but an SMS that ends in the app's hash
        // is passed over and the wait goes on; the first that fits ends it, and the handler takes
        // itself off.
        const read = ({ way, text }: { way: string; text: string }) => {
          if (way !== 'sms' || !text.endsWith(appHash)) return;
          world.events.off('outbox', read);
          resolve({ text });
        };
        world.events.on('outbox', read);
      }),
    'Geolocation.getCurrentPosition': () => ({ timestamp: Date.now(), coords: { latitude: 36.8065, longitude: 10.1815, accuracy: 12 } }),
    'NativeGeocoder.reverseGeocode': () => ({ addresses: [{ administrativeArea: 'Tunis', locality: 'Tunis' }] }),
  };

  const calls: string[] = [];
  const missing: string[] = [];
  const listeners: { page: Page; event: string; callbackId: string }[] = [];
  const waiting = new Map<string, object[]>();
  const tell = (page: Page, callbackId: string, data: object) =>
    page.evaluate(
      (result) => {
        (window as unknown as { Capacitor: { fromNative(result: object): void } }).Capacitor.fromNative(result);
      },
      { callbackId, success: true, save: true, data },
    );
  const answer = async ({ pluginId, methodName, callbackId, options }: Call, page: Page) => {
    const name = `${pluginId}.${methodName}`;
    calls.push(`${name} ${JSON.stringify(options)}`);
    // An unknown method is only noted; the call still goes on to its answer below.
    if (!plugins.some((plugin) => plugin.name === pluginId && plugin.methods.some((method) => method.name === methodName)))
      missing.push(name);
    if (methodName !== 'addListener') return answers[name]?.(options, page);
    const event = `${pluginId}.${options['eventName']}`;
    // Registered before the replay: an event emitted during the awaits then goes straight to the
    // listener. Otherwise it would join the waiting ones and be lost with the delete.
    listeners.push({ page, event, callbackId });
    for (const data of waiting.get(event) ?? []) await tell(page, callbackId, data);
    waiting.delete(event);
    return undefined;
  };
  // A refusal is turned into a plain result here, so that its code reaches the app along with the
  // message.
  await context.exposeBinding('askAndroid', async ({ page }, call: Call) =>
    answer(call, page).then(
      (data) => ({ success: true, data }),
      ({ message, code }: Refusal) => ({ success: false, error: { message, code } }),
    ),
  );
  await context.addInitScript(
    ({ text, PluginHeaders }) => {
      // Frames and https pages belong to others and get no bridge.
      if (window !== top || location.protocol === 'https:') return;
      const global = window as unknown as { Capacitor: { fromNative(result: object): void }; askAndroid(call: object): Promise<object> };
      const postMessage = async (message: string) => {
        const call = JSON.parse(message) as { callbackId: string; methodName: string };
        const result = await global.askAndroid(call);
        // A listener's callback is meant for events, which come through tell; answering the
        // registration as well would call it once with no data.
        if (!/Listener$/.test(call.methodName)) global.Capacitor.fromNative({ ...call, ...result });
      };
      // The bridge script recognises Android by androidBridge, so this must stand before the
      // script runs.
      Object.assign(global, { androidBridge: { postMessage }, Capacitor: { DEBUG: false, isLoggingEnabled: false, Plugins: {} } });
      // Called indirectly, eval runs the text in the global scope, as a script tag would.
      (0, eval)(text);
      Object.assign(global.Capacitor, { PluginHeaders });
    },
    { text: bridge, PluginHeaders: plugins },
  );
  return {
    calls,
    missing,
    answers,
    // Data is queued only while nobody listens to the event, and the first listener gets the whole
    // queue in order. With listeners there, each is told in turn.
    emit: async (event, data) => {
      const heard = listeners.filter((one) => one.event === event);
      if (!heard.length) waiting.set(event, [...(waiting.get(event) ?? []), data]);
      for (const { page, callbackId } of heard) await tell(page, callbackId, data);
    },
  };
}
