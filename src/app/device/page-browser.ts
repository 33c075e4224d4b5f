import { inject, Service } from '@angular/core';
import { type Observable, ReplaySubject } from 'rxjs';
import { doubleTap } from './double-tap';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { openLink, webAddress } from './web-address';

export interface PageOptions {
  title?: string;
  /** Loads the page without showing it. */
  hidden?: boolean;
  /** Forgets what was kept of earlier visits. */
  fresh?: boolean;
  /** False: no address and no navigation buttons. */
  bars?: boolean;
}

export interface OpenPage {
  /** The address of each page that has loaded, or failed to. */
  loads: Observable<string>;
  /** The person or the app closed it. */
  closed: Promise<void>;
  close(): void;
}

/** What happens to a page that was opened; the opener gives back the way to close it. */
export interface PageEvents {
  loaded(address: string): void;
  closed(): void;
}

/** Web pages inside the app: only https, in a browser also the app's own origin. Any other address closes at once. */
@Service()
export class PageBrowser {
  private readonly platform = inject(PhonePlatform);

  open(url: string, options: PageOptions = {}): OpenPage {
    const loads = new ReplaySubject<string>();
    const closed = new Promise<void>((resolve) => loads.subscribe({ complete: resolve }));
    const events: PageEvents = { loaded: (address) => loads.next(address), closed: () => loads.complete() };
    const address = this.allowed(url);
    if (!address) events.closed();
    const opening = address ? this.show(address, options, events) : Promise.resolve(events.closed);
    opening.catch((error: unknown) => {
      console.error(error);
      events.closed();
    });
    return {
      loads,
      closed,
      close: () =>
        void opening.then(
          (close) => close(),
          () => undefined,
        ),
    };
  }

  /** Hands a page to the phone's own browser. */
  openOutside(url: string): void {
    const address = this.allowed(url);
    if (!address || doubleTap(address)) return;
    if (this.platform.kind === 'phone')
      void import('@capacitor/app-launcher').then(({ AppLauncher }) => AppLauncher.openUrl({ url: address }));
    else openLink(address);
  }

  /** The address, if it is one that may open. */
  allowed(url: string): string | null {
    return webAddress(url, this.platform.kind !== 'phone');
  }

  private async show(address: string, options: PageOptions, events: PageEvents): Promise<() => void> {
    if (this.platform.kind === 'phone') return (await import('./phone-page')).showPage(address, options, events);
    const simulated = await simulation();
    if (simulated) return simulated.showPage(address, options, events);
    openLink(address);
    events.closed();
    return events.closed;
  }
}
