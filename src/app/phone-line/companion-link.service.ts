import { inject, Service } from '@angular/core';
import { takeUntil } from 'rxjs';
import { personal } from '../core/personal';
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
  private readonly listens = personal(() => false);

  /** Opens the companion app and tells it who is signed in; a text says what failed. */
  async activeCL(): Promise<string | null> {
    if (!this.listens()) this.listen();
    if (!(await this.companion.launch().catch(() => false))) return 'vantu cl is not available';
    return this.tell().then(
      () => null,
      () => 'Vantu cl not installed',
    );
  }

  private listen(): void {
    this.listens.set(true);
    this.companion.messages.pipe(takeUntil(this.auth.ending)).subscribe(({ action, id }) => {
      if (action === 'checkapp') void this.tell().catch(() => undefined);
      // Any app can send one of these.
      if (id && /^[\w.:-]{1,64}$/.test(id)) void this.device.set('vantucl', id);
    });
  }

  private async tell(): Promise<void> {
    const identity = this.auth.medecin()?.data;
    if (identity) await this.companion.sendInfo({ ...identity });
  }
}
