import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';

/** The phone's sharing sheet. */
@Service()
export class Sharing {
  private readonly platform = inject(PhonePlatform);

  async share(content: { title?: string; text?: string; url?: string }): Promise<'shared' | 'copied' | 'cancelled' | 'unavailable'> {
    if (this.platform.kind !== 'phone') return (await simulation())?.share(content) ?? 'unavailable';
    const { Share } = await import('@capacitor/share');
    try {
      // The sheet refuses an address without a scheme.
      const { url } = content;
      await Share.share({ ...content, url: url && !url.includes(':') ? `https://${url}` : url });
      return 'shared';
    } catch (error) {
      return error instanceof Error && /cancel/i.test(error.message) ? 'cancelled' : 'unavailable';
    }
  }
}
