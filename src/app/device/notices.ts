import { inject, Service } from '@angular/core';
import type { ActionPerformed } from '@capacitor/local-notifications';
import { defer, EMPTY, from, map, type Observable, share, switchMap } from 'rxjs';
import { PhonePlatform } from './platform';
import { pluginEvents } from './plugin-events';
import { simulation } from './simulation';

export interface Notice {
  /** A newer notice takes the place of the one shown under the same id. */
  id?: number;
  title: string;
  text: string;
  /** Path of a sound file of the app. */
  sound?: string;
  /** What a tap on it leads to, named as pushes name it. */
  about: Record<string, string>;
}

const plugin = () => import('@capacitor/local-notifications');

/** Notices that the app itself puts among the phone's. */
@Service()
export class Notices {
  private readonly platform = inject(PhonePlatform);

  /** What the notices are about that are tapped, also one that starts the app. */
  readonly taps: Observable<Notice['about']> = defer(() => {
    if (this.platform.kind !== 'phone') return from(simulation()).pipe(switchMap((phone) => phone?.noticeTaps ?? EMPTY));
    return pluginEvents<ActionPerformed>(async (next) =>
      (await plugin()).LocalNotifications.addListener('localNotificationActionPerformed', next),
    ).pipe(map(({ notification }) => (notification.extra ?? {}) as Notice['about']));
  }).pipe(share());

  /** False when the phone doesn't allow notices. */
  async show({ id = Date.now() % 2 ** 31, title, text, sound, about }: Notice): Promise<boolean> {
    if (this.platform.kind !== 'phone') return (await simulation())?.showNotice({ id, title, text, sound, about }) ?? false;
    const { LocalNotifications } = await plugin();
    // Out of view nobody could answer.
    const { display } = await (document.hidden ? LocalNotifications.checkPermissions() : LocalNotifications.requestPermissions());
    if (display !== 'granted') return false;
    await LocalNotifications.schedule({ notifications: [{ id, title, body: text, sound, extra: about, isExactNotification: false }] });
    return true;
  }

  /** Takes away a notice that has become pointless. */
  async remove(id: number): Promise<void> {
    if (this.platform.kind !== 'phone') return (await simulation())?.removeNotice(id);
    const { LocalNotifications } = await plugin();
    await LocalNotifications.removeDeliveredNotificationsById({ ids: [id] });
  }

  /** Takes all of the app's notices away, pushed ones too. */
  async clear(): Promise<void> {
    if (this.platform.kind !== 'phone') return (await simulation())?.clearNotices();
    const { LocalNotifications } = await plugin();
    await LocalNotifications.removeAllDeliveredNotifications();
  }
}
