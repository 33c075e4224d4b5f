import { inject, Service } from '@angular/core';
import type { Notification, NotificationReceivedEvent, TokenReceivedEvent } from '@capacitor-firebase/messaging';
import { defer, EMPTY, filter, from, map, merge, type Observable, share, Subject, switchMap } from 'rxjs';
import type { PushMessage } from '../records/push-message';
import { PhonePlatform } from './platform';
import { pluginEvents } from './plugin-events';
import { simulation } from './simulation';

const plugin = () => import('@capacitor-firebase/messaging');

/** Push messages. In a plain preview nothing is allowed and nothing arrives. */
@Service()
export class Pushes {
  private readonly platform = inject(PhonePlatform);
  private readonly taps = new Subject<PushMessage>();
  private launch?: Promise<PushMessage | null>;

  /** Where pushes reach this phone, as the server knows it. */
  fcm_token: string | null = null;

  /** Every push that arrives or is tapped while the app runs. The one that launched it is `launchMessage()`. */
  readonly messages: Observable<PushMessage> = defer(() => {
    if (this.platform.kind !== 'phone') return from(simulation()).pipe(switchMap((phone) => phone?.pushes ?? EMPTY));
    this.launchMessage().catch(console.error);
    const arrivals = pluginEvents<NotificationReceivedEvent>(async (next) => {
      const { FirebaseMessaging } = await plugin();
      return FirebaseMessaging.addListener('notificationReceived', next);
    });
    return merge(this.taps, arrivals.pipe(map(({ notification }) => pushMessage(notification, false))));
  }).pipe(share());

  readonly tokenChanges: Observable<string> = defer(() => {
    if (this.platform.kind !== 'phone') return EMPTY;
    return pluginEvents<TokenReceivedEvent>(async (next) => {
      const { FirebaseMessaging } = await plugin();
      return FirebaseMessaging.addListener('tokenReceived', next);
    }).pipe(map(({ token }) => token));
  }).pipe(share());

  /** The pushes of one type: what is on show and tells of the same thing has changed. */
  of(type: string): Observable<PushMessage> {
    return this.messages.pipe(filter(({ data }) => data['type'] === type));
  }

  async allowed(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await simulation())?.pushesAllowed() ?? false;
    const { FirebaseMessaging } = await plugin();
    return (await FirebaseMessaging.checkPermissions()).receive === 'granted';
  }

  async requestPermission(): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await simulation())?.allowPushes() ?? false;
    const { FirebaseMessaging } = await plugin();
    return (await FirebaseMessaging.requestPermissions()).receive === 'granted';
  }

  /** The address of this install for pushes; null where there is none. */
  async token(): Promise<string | null> {
    if (this.platform.kind !== 'phone') return (await simulation())?.pushToken() ?? null;
    const { FirebaseMessaging } = await plugin();
    return (await FirebaseMessaging.getToken()).token || null;
  }

  /** Gives this address up: what is sent there reaches nobody. The next `token()` is a new one, which follows no topic yet. */
  async forgetToken(): Promise<void> {
    if (this.platform.kind !== 'phone') return (await simulation())?.forgetPushToken();
    const { FirebaseMessaging } = await plugin();
    const former = await this.token();
    await FirebaseMessaging.deleteToken();
    // The plug-in answers before it is done, and goes on giving the former one.
    for (let tries = 0; (await this.token()) === former; tries++) {
      if (tries === 10) throw new Error('The phone has kept its address for pushes.');
      await new Promise((passed) => setTimeout(passed, 1000));
    }
  }

  async subscribe(topic: string): Promise<void> {
    if (this.platform.kind !== 'phone') return (await simulation())?.followTopic(topic, true);
    const { FirebaseMessaging } = await plugin();
    await FirebaseMessaging.subscribeToTopic({ topic });
  }

  async unsubscribe(topic: string): Promise<void> {
    if (this.platform.kind !== 'phone') return (await simulation())?.followTopic(topic, false);
    const { FirebaseMessaging } = await plugin();
    await FirebaseMessaging.unsubscribeFromTopic({ topic });
  }

  /** The push whose tap launched the app, or null. */
  launchMessage(): Promise<PushMessage | null> {
    return (this.launch ??= this.readLaunchMessage());
  }

  private async readLaunchMessage(): Promise<PushMessage | null> {
    if (this.platform.kind !== 'phone') return (await (await simulation())?.launched())?.push ?? null;
    const { FirebaseMessaging } = await plugin();
    let starting = true;
    const launchers: PushMessage[] = [];
    await FirebaseMessaging.addListener('notificationActionPerformed', ({ notification }) => {
      const push = pushMessage(notification, true);
      if (starting) launchers.push(push);
      else this.taps.next(push);
    });
    // The tap that launched the app waits in the plug-in for its first listener, and so arrives before this answer.
    await FirebaseMessaging.checkPermissions();
    starting = false;
    return launchers.at(-1) ?? null;
  }
}

/** The server may write the words of a push into its data alone. */
export function pushMessage({ data, title, body }: Notification, tapped: boolean): PushMessage {
  const entries = Object.entries((data ?? {}) as Record<string, unknown>).filter(([, value]) => value != null);
  const texts = Object.fromEntries(entries.map(([key, value]) => [key, String(value)]));
  return { data: texts, title: title || texts['title'], body: body || texts['body'], tapped };
}
