import { HttpErrorResponse } from '@angular/common/http';
import { ErrorHandler, inject, Injector, runInInjectionContext } from '@angular/core';
import { Router } from '@angular/router';
import { comesBack } from '../core/comes-back';
import { FirebaseCrashlyticsService } from '../core/firebase-crashlytics.service';
import { Occupied } from '../core/occupied.service';
import { RequestFailed } from '../core/request-failed';
import { StatusMessages } from '../core/status-messages';
import { PhonePlatform } from '../device/platform';

const partMissing = -750;

/** What nobody has caught. */
export class AppErrors extends ErrorHandler {
  // Most of what it needs can't be there yet when it is made.
  private readonly injector = inject(Injector);
  private readonly reported = new Set<string>();

  override handleError(error: unknown): void {
    super.handleError(error);
    // In a browser, a part of the app that its template loads later and that didn't come is never asked for again: the app starts anew with the connection, unless that would cut somebody off.
    if ((error as { code?: unknown } | null)?.code === partMissing)
      runInInjectionContext(this.injector, comesBack).subscribe(() => this.injector.get(Occupied).acts() || location.reload());
    // A tapped screen that its server no longer has, or doesn't send: the tap must not seem lost. Each browser says it in its own words.
    else if (error instanceof TypeError && /import(ed|ing)\b.*module/i.test(error.message)) {
      if (navigator.onLine) this.injector.get(StatusMessages).showFailure();
    } else if (!(error instanceof RequestFailed || error instanceof HttpErrorResponse)) void this.report(error);
  }

  /** Tells the developers of a fault, once: where it happened, and nothing that somebody has written. */
  private async report(error: unknown): Promise<void> {
    const fault = String((error instanceof Error && error.stack) || error).replace(/".*"/gs, '"…"');
    if (this.reported.has(fault)) return;
    this.reported.add(fault);
    const [page] = this.injector.get(Router).url.split('?');
    const version = await this.injector
      .get(PhonePlatform)
      .version()
      .catch(() => '');
    this.injector.get(FirebaseCrashlyticsService).LogCrash(`${version} ${page} ${fault}`);
  }
}
