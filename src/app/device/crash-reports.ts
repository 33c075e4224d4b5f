/*
 * Turns a fault into text and sends it to Crashlytics on a phone, elsewhere to the simulation;
 * with no simulation it is dropped.
 */
import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

const plugin = () => import('@capacitor-firebase/crashlytics');

/** Reports of faults. A value that is reported must hold no personal data. */
@Service()
export class CrashReports {
  private readonly platform = inject(PhonePlatform);

  async start(): Promise<void> {
    if (this.platform.kind === 'phone') await (await plugin()).FirebaseCrashlytics.setEnabled({ enabled: true });
  }

  async record(value: unknown): Promise<void> {
    // A plain Error would become `{}` as JSON, so its name and message are taken. `JSON.stringify`
    // gives undefined for undefined or a function, hence the fallback; a cyclic object makes it
    // throw, which rejects `record`.
    const message =
      value instanceof Error
        ? `${value.name}: ${value.message}`
        : typeof value === 'string'
          ? value
          : (JSON.stringify(value) ?? 'undefined');
    if (this.platform.kind === 'phone') await (await plugin()).FirebaseCrashlytics.recordException({ message });
    else await (await simulation())?.track('crashes', { message });
  }
}
