import { inject, Service } from '@angular/core';
import { CapacitorHttp } from '@capacitor/core';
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
    return parsed(data);
  }

  /** Posts a record as JSON and gives the reply, read as JSON whatever the server calls it. Rejects without a good answer. */
  async post(url: string, data: object): Promise<unknown> {
    const reply = await CapacitorHttp.post({
      url,
      data,
      headers: { 'Content-Type': 'application/json' },
      connectTimeout: 20_000,
      readTimeout: 60_000,
    });
    if (reply.status < 200 || reply.status > 299) throw new Error(`Status ${reply.status}`);
    return parsed(reply.data);
  }

  /** A file as base64; on a phone only. */
  async file(url: string): Promise<string> {
    const { status, data } = await CapacitorHttp.get({ url, responseType: 'blob' });
    if (status >= 400 || typeof data !== 'string') throw new Error(`Status ${status}`);
    return data;
  }
}

/** A phone hands on as text what isn't declared as JSON. */
const parsed = (data: unknown): unknown => (typeof data === 'string' ? JSON.parse(data) : data);
