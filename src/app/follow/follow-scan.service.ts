import { inject, Service } from '@angular/core';
import { shortLinkIn } from '../core/links';
import { Loading } from '../core/loading.service';
import { ShortLinks } from '../core/short-links.service';
import { QrScanner } from '../device/qr-scanner';
import { FollowLink, followLink } from './follow-link';

/** Reads the QR codes of the follow service. */
@Service()
export class FollowScan {
  private readonly loading = inject(Loading);
  private readonly scanner = inject(QrScanner);
  private readonly shortLinks = inject(ShortLinks);

  /** The text of a code: "" when the person gave up, null when the scanner did not work. */
  scan(prompt: string): Promise<string | null> {
    return this.loading.during(() => this.scanner.scan(prompt));
  }

  /** The doctor's link that a scanned text is, or leads to; null when it is none. */
  async read(text: string): Promise<FollowLink | null> {
    const short = shortLinkIn(text);
    const link = short ? await this.loading.during(() => this.shortLinks.resolve(short)) : text;
    return link === null ? null : followLink(link);
  }
}
