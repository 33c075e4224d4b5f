import { inject, Service } from '@angular/core';
import { CrashReports } from '../device/crash-reports';

/** Reports non-fatal faults; on a phone only, from the start-up on. */
@Service()
export class FirebaseCrashlyticsService {
  private readonly reports = inject(CrashReports);
  private started = false;

  initCrashlytics(): void {
    void this.reports.start();
    this.started = true;
  }

  LogCrash(value: unknown): void {
    // A report that fails is no fault of its own.
    if (this.started) this.reports.record(value).catch(() => undefined);
  }
}
