import { inject, Service, type Signal, signal } from '@angular/core';
import { AppStore } from '../device/app-store';
import { PhonePlatform } from '../device/platform';
import { FirstDrawing } from './first-drawing.service';
import { recordOf } from './form';
import { Requests } from './requests.service';

/** The installed version, for a page that is being made; "0.0.0" until the phone has told it. */
export function installedVersion(): Signal<string> {
  const version = signal('0.0.0');
  inject(PhonePlatform)
    .version()
    .then(
      (installed) => version.set(installed),
      () => undefined,
    );
  return version.asReadonly();
}

/** Looks for a new version of the app, and has it installed. */
@Service()
export class VersionCheck {
  private readonly appStore = inject(AppStore);
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly platform = inject(PhonePlatform);
  private readonly requests = inject(Requests);

  /** The installed version is outdated. */
  readonly update = signal(false);

  async getVersion(): Promise<void> {
    if (!this.platform.native) return;
    await this.firstDrawing.done;
    // Every form names the installed version.
    const reply = recordOf<{ version?: unknown }>(await this.requests.read('isversion/', {}, { quiet: true }));
    this.update.set(reply?.version === 0);
    if (this.update()) await this.appStore.install().catch(() => undefined);
  }

  updateNow(): Promise<void> {
    return this.appStore.update();
  }
}
