import { inject, Service } from '@angular/core';
import { filter, firstValueFrom, map, merge, takeUntil, timer } from 'rxjs';
import { Links } from '../device/links';
import { PageBrowser } from '../device/page-browser';
import { isShortLink, webAddressOf } from './links';

/** How long a short link may take to say what it stands for. */
const patience = 20_000;
/** By then the phone has handed over what such a page led to. */
const delay = 3000;

/** Short links name nothing themselves: a page that nobody sees goes where they lead. */
@Service()
export class ShortLinks {
  private readonly links = inject(Links);
  private readonly pages = inject(PageBrowser);
  private resolving = false;
  /** Where the last one has led, and when. */
  private found: { target: string | null; at: number } | null = null;

  /** Links that somebody has opened. A phone hands over those, too, to which a page was led here. */
  readonly opened = this.links.opened.pipe(
    filter((link) => isShortLink(link) || !(this.resolving || (link === this.found?.target && performance.now() - this.found.at < delay))),
  );

  /** The web address for which a short link stands; null when it can't be found out. */
  async resolve(address: string): Promise<string | null> {
    this.resolving = true;
    const page = this.pages.open(address, { hidden: true, fresh: true });
    const targets = merge(page.loads, this.links.opened).pipe(
      takeUntil(merge(timer(patience), page.closed)),
      map(webAddressOf),
      filter((target) => !isShortLink(target)),
    );
    try {
      const target = await firstValueFrom(targets, { defaultValue: null });
      this.found = { target, at: performance.now() };
      return target;
    } finally {
      page.close();
      this.resolving = false;
    }
  }
}
