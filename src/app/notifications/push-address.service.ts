import { inject, Service } from '@angular/core';
import { filter } from 'rxjs';
import { FirstDrawing } from '../core/first-drawing.service';
import { RemoteConfigService } from '../core/remote-config.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { Connectivity } from '../device/network';
import { Pushes } from '../device/pushes';
import { DeviceStore } from '../device/store';
import type { SessionIdentity } from '../records/session';

/** Where pushes reach this phone, and whom. */
@Service()
export class PushAddress {
  private readonly auth = inject(Session);
  private readonly config = inject(RemoteConfigService);
  private readonly connectivity = inject(Connectivity);
  private readonly device = inject(DeviceStore);
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly pushes = inject(Pushes);
  private readonly requests = inject(Requests);

  /** From now on the server knows where pushes reach this phone. */
  async start(): Promise<void> {
    this.auth.ending.subscribe((identity) => void this.leave(identity));
    this.connectivity.changes.pipe(filter(Boolean)).subscribe(() => void this.register());
    this.pushes.tokenChanges.subscribe((token) => this.useToken(token));
    void this.firstDrawing.done.then(() => this.followTopics());
    await this.register();
  }

  /** Somebody signs out: pushes for him are not for this phone any more. */
  private async leave({ id_login }: SessionIdentity): Promise<void> {
    const { fcm_token } = this.pushes;
    if (fcm_token) await this.device.set('former-push-owner', { id_login, fcm_token });
    await this.register();
  }

  /** Finds out where pushes reach this phone. What doesn't work now is done with the next connection, or at the next start. */
  private async register(): Promise<void> {
    await this.forgetFormer().catch(() => undefined);
    await this.pushes.token().then(
      (token) => this.useToken(token),
      () => undefined,
    );
  }

  /** Nothing reaches a former user here once his address is given up; the server needn't send it either. */
  private async forgetFormer(): Promise<void> {
    const former = await this.device.get('former-push-owner');
    if (!former) return;
    const giveUp = async () => {
      if ((await this.pushes.token()) !== former.fcm_token) return;
      await this.pushes.forgetToken();
      this.subscribe();
    };
    const [told] = await Promise.all([this.requests.write('fcmNotif/', { ...former, action: 'delete' }, { quiet: true }), giveUp()]);
    if (told) await this.device.remove('former-push-owner');
  }

  /** A phone that gets no token still follows its topics, as soon as it can. */
  private followTopics(): void {
    // The person may take long to answer, or never do.
    this.hasPermission().catch(console.error);
    this.subscribe();
  }

  private subscribe(): void {
    const topics = ['android', 'remote-config-updated', 'banners', ...(this.config.isBeta ? ['internal-beta'] : [])];
    for (const topic of topics) this.pushes.subscribe(topic).catch(console.error);
  }

  private async hasPermission(): Promise<void> {
    if ((await this.pushes.allowed()) || (await this.pushes.requestPermission())) await this.device.set('enableNotification', true);
  }

  /** Each request tells the server the token. Somebody who is signed in may have made his first requests without it. */
  private useToken(token: string | null): void {
    if (token === this.pushes.fcm_token) return;
    this.pushes.fcm_token = token;
    const identity = this.auth.medecin()?.data;
    if (identity)
      void this.requests.write('fcmNotif/', { id_login: identity.id_login, action: 'refresh', fcm_token: token }, { quiet: true });
  }
}
