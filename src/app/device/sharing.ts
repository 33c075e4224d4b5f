import { inject, Service } from '@angular/core';
import { OutsideRequests } from './outside-requests';
import { PhonePlatform } from './platform';
import { simulation } from './simulation';
import { VantuPhone } from './vantu-phone';

export interface Shared {
  title?: string;
  text?: string;
  url?: string;
  /** The address of a picture; it stays behind where it can't go along. */
  picture?: string;
}

/** The phone's sharing sheet. */
@Service()
export class Sharing {
  private readonly outside = inject(OutsideRequests);
  private readonly platform = inject(PhonePlatform);

  async share({ picture, ...content }: Shared): Promise<'shared' | 'copied' | 'cancelled' | 'unavailable'> {
    if (this.platform.kind !== 'phone') return (await simulation())?.share(content) ?? 'unavailable';
    if (picture && (await this.sharePicture(picture, content))) return 'shared';
    const { Share } = await import('@capacitor/share');
    try {
      // The sheet refuses an empty address, and one without a scheme.
      const url = content.url || undefined;
      const { activityType } = await Share.share({ ...content, url: url && !url.includes(':') ? `https://${url}` : url });
      // The sheet also settles when it was left without a choice: no app is named then.
      return activityType === '' ? 'cancelled' : 'shared';
    } catch (error) {
      return error instanceof Error && /cancel/i.test(error.message) ? 'cancelled' : 'unavailable';
    }
  }

  /** The sheet takes files of the phone only; false when this one can't be had. */
  private async sharePicture(address: string, { title, text, url }: Shared): Promise<boolean> {
    try {
      const data = await this.outside.file(address);
      return (
        await VantuPhone.openFile({
          data,
          name: 'vantu.jpg',
          type: 'image/jpeg',
          share: true,
          text: [title, text, url].filter(Boolean).join('\n'),
        })
      ).opened;
    } catch {
      return false;
    }
  }
}
