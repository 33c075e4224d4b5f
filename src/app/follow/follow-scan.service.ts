import { inject, Service } from '@angular/core';
import { filter, firstValueFrom, map, takeUntil, timer } from 'rxjs';
import { environment } from '../../environments/environment';
import { PageBrowser } from '../device/page-browser';
import { QrScanner } from '../device/qr-scanner';
import { isOurs, readUrl } from '../core/links';
import { Loading } from '../core/loading.service';
import { FollowLink, followLink } from './follow-link';

/** How long a short link may take to say whom it names. */
const patience = 20_000;

/** Reads the QR codes of the follow service. */
@Service()
export class FollowScan {
  private readonly loading = inject(Loading);
  private readonly pages = inject(PageBrowser);
  private readonly scanner = inject(QrScanner);

  /** The text of a code: "" when the person gave up, null when the scanner did not work. */
  scan(prompt: string): Promise<string | null> {
    return this.loading.during(() => this.scanner.scan(prompt));
  }

  /** The doctor's link that a scanned text is, or leads to; null when it is none. */
  async read(text: string): Promise<FollowLink | null> {
    const link = followLink(text);
    return link ?? (isShortLink(text) ? this.loading.during(() => this.resolve(text)) : null);
  }

  /** A short link names its doctor only where it ends: a page that nobody sees goes there. */
  private async resolve(address: string): Promise<FollowLink | null> {
    const page = this.pages.open(address, { hidden: true, fresh: true });
    const found = page.loads.pipe(takeUntil(timer(patience)), map(followLink), filter((link) => link !== null));
    try {
      return await firstValueFrom(found, { defaultValue: null });
    } finally {
      page.close();
    }
  }
}

/** On the platform's domain, but no page of its web site, nor of the app itself, which would start a second time. */
function isShortLink(text: string): boolean {
  const url = readUrl(text);
  return !!url && isOurs(url) && url.origin !== location.origin && !text.startsWith(`${environment.webHost}/`);
}
