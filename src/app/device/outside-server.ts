import { Service } from '@angular/core';
import { CapacitorHttp } from '@capacitor/core';

/** Servers of others: what the app adds to its own requests stays away from them, and on the phone the browser's rules too. */
@Service()
export class OutsideServer {
  /** Posts a record as JSON and gives the reply, read if it is JSON too. Rejects without a good answer. */
  async post(url: string, data: object): Promise<unknown> {
    const reply = await CapacitorHttp.post({ url, data, headers: { 'Content-Type': 'application/json' }, connectTimeout: 20_000, readTimeout: 60_000 });
    if (reply.status < 200 || reply.status > 299) throw new Error(`The server answered ${reply.status}`);
    return reply.data as unknown;
  }
}
