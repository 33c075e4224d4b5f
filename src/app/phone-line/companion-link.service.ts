import { inject, Service } from '@angular/core';
import { Subscription } from 'rxjs';
import { Session } from '../core/session.service';
import { Companion } from '../device/companion';
import { DeviceStore } from '../device/store';

/** Ties this phone to the companion app installed beside it, as long as the session lasts. */
@Service()
export class CompanionLink {
  private readonly auth = inject(Session);
  private readonly companion = inject(Companion);
  private readonly device = inject(DeviceStore);
  /** This phone as the companion app has registered it. */
  readonly id = this.device.live('vantucl');
  private listening?: Subscription;

  constructor() {
    this.auth.ending.subscribe(() => {
      this.listening?.unsubscribe();
      this.listening = undefined;
    });
  }

  /** Opens the companion app and tells it who is signed in; a text says what failed. */
  async activeCL(): Promise<string | null> {
    this.listening ??= this.companion.messages.subscribe(({ action, id }) => {
      if (action === 'checkapp') void this.tell().catch(() => undefined);
      // Any app can send one of these.
      if (id && /^[\da-z]{1,32}$/i.test(id)) void this.device.set('vantucl', id);
    });
    if (!(await this.companion.launch().catch(() => false))) return 'vantu cl is not available';
    return this.tell().then(() => null, () => 'Vantu cl not installed');
  }

  private async tell(): Promise<void> {
    const identity = this.auth.medecin()?.data;
    if (identity) await this.companion.sendInfo({ ...identity });
  }
}
