import { CapacitorHttp } from '@capacitor/core';
import { inject, Service } from '@angular/core';
import { PhonePlatform } from './platform';

/** Asks servers that are not the app's own: nothing of the session goes with it, and on a phone no rule of web pages stands in the way. */
@Service()
export class OutsideRequests {
  private readonly platform = inject(PhonePlatform);

  /** What a GET answers, read as JSON; throws when there is none. */
  async json(url: string): Promise<unknown> {
    if (this.platform.kind !== 'phone') {
      const response = await fetch(url);
      if (!response.ok) throw new Error(`Status ${response.status}`);
      return response.json();
    }
    const { status, data } = await CapacitorHttp.get({ url, responseType: 'json' });
    if (status >= 400) throw new Error(`Status ${status}`);
    return typeof data === 'string' ? JSON.parse(data) : data;
  }

  /** A file as base64; on a phone only. */
  async file(url: string): Promise<string> {
    const { status, data } = await CapacitorHttp.get({ url, responseType: 'blob' });
    if (status >= 400 || typeof data !== 'string') throw new Error(`Status ${status}`);
    return data;
  }
}
