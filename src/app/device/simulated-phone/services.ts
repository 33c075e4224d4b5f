/*
 * Gives the app a simulated phone's pushes, links, text messages, back presses, push token and
 * remote settings, with a sandbox server behind them. One event stream comes in and is split by
 * kind into the exported observables; requests go out through `post` or plain `fetch`. The phone
 * id is settled once, as the module loads. Local storage keeps id, token and permission over a
 * reload, while the launch answer and the settings last as long as the page.
 */
import { filter, map, Observable, share } from 'rxjs';
import type { PushMessage } from '../../records/push-message';

/** What the sandbox sends to a simulated phone. */
type PhoneEvent =
  | { kind: 'push'; message: PushMessage }
  | { kind: 'sms'; text: string }
  | { kind: 'link'; url: string }
  | { kind: 'companion'; action: string; id?: string }
  | { kind: 'back' };

/**
 * Six random bytes become twelve hex digits, 10 giving `0a`. The id is stored, so a reload is
 * still the same phone.
 */
function phoneId(): string {
  const known = localStorage.getItem('simulated-phone');
  if (known) return known;
  const id = Array.from(crypto.getRandomValues(new Uint8Array(6)), (byte) => byte.toString(16).padStart(2, '0')).join('');
  localStorage.setItem('simulated-phone', id);
  return id;
}

const phone = phoneId();
const address = (path: string) => `/sandbox/phone/${path}`;

async function post(path: string, body: object): Promise<void> {
  const reply = await fetch(address(path), {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ phone, ...body }),
  });
  if (!reply.ok) throw new Error(`The sandbox answered ${reply.status}`);
}

/**
 * Shared, so the exported streams use one connection: the first subscriber opens it, the last to
 * leave closes it. Who subscribes later gets no earlier event.
 */
const events = new Observable<PhoneEvent>((subscriber) => {
  const source = new EventSource(address(`events?phone=${phone}`));
  source.onmessage = ({ data }: MessageEvent<string>) => subscriber.next(JSON.parse(data) as PhoneEvent);
  return () => source.close();
}).pipe(share());

const ofKind = <K extends PhoneEvent['kind']>(kind: K) =>
  events.pipe(filter((event): event is Extract<PhoneEvent, { kind: K }> => event.kind === kind));

export const pushes = ofKind('push').pipe(map(({ message }) => message));
export const links = ofKind('link').pipe(map(({ url }) => url));
export const texts = ofKind('sms').pipe(map(({ text }) => text));
/** What the companion app beside this one sends. */
export const companionMessages = ofKind('companion');
/**
 * Only the word `absent` counts as missing: with nothing stored the companion is there, whereas
 * pushes need an explicit `granted`.
 */
export const companionInstalled = () => localStorage.getItem('simulated-phone.companion') !== 'absent';
/** The companion app registers this phone with the practice, and answers by itself. */
export const tellCompanion = (info: Record<string, string>) => post('companion', { doctor: info['id_doctor'] });
/** Presses of the phone's back button. */
export const presses = ofKind('back').pipe(map(() => undefined));

export const pushesAllowed = () => localStorage.getItem('simulated-phone.pushes') === 'granted';

export function allowPushes(): boolean {
  localStorage.setItem('simulated-phone.pushes', 'granted');
  return true;
}

const tokenKey = 'simulated-phone.token';

export async function pushToken(): Promise<string> {
  const token = localStorage.getItem(tokenKey) ?? `sim-${phone}`;
  await post('register', { token });
  return token;
}

export async function forgetPushToken(): Promise<void> {
  const token = `sim-${phone}-${Date.now()}`;
  await post('register', { token });
  // Stored only after the sandbox took it: if `post` fails, `pushToken` goes on giving the former
  // one.
  localStorage.setItem(tokenKey, token);
}

export const followTopic = (topic: string, subscribe: boolean) => post('topics', { topic, subscribe });

let launch: Promise<{ push?: PushMessage; link?: string }> | undefined;

/** The push or the link that launched the app; the sandbox gives it once. */
export function launched() {
  // Keeps the promise, not its outcome, so callers that come while the request is under way share
  // the single answer.
  return (launch ??= fetch(address(`launch?phone=${phone}`)).then(
    (reply) => (reply.ok ? reply.json() : {}) as Promise<{ push?: PushMessage; link?: string }>,
  ));
}

const activated = new Map<string, string>();

export async function fetchAndActivate(): Promise<void> {
  // Without this the next line could be answered from the map. Other keys are fetched again when
  // next asked for.
  activated.clear();
  await configuredText('App_remote_config');
}

export async function configuredText(key: string): Promise<string> {
  const known = activated.get(key);
  if (known !== undefined) return known;
  const reply = await fetch(address(`config/${encodeURIComponent(key)}`));
  // An answer of 404 is remembered too. Other failures throw before the map is filled, so the next
  // call asks again.
  if (!reply.ok && reply.status !== 404) throw new Error(`The sandbox answered ${reply.status}`);
  const text = reply.ok ? await reply.text() : '';
  activated.set(key, text);
  return text;
}

/** Usage and fault reports. */
export async function track(kind: 'crashes' | 'screens', data: object): Promise<void> {
  await fetch(`/outside/track/${kind}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(data) });
}
