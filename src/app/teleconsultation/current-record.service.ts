import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { Requests } from '../core/requests.service';
import type { TeleconsultRecord } from '../records/teleconsult';

type Reply = TeleconsultRecord & { response?: string };

const isNone = (reply: Reply | undefined): boolean => reply?.response === 'No Record Find!';

/** A teleconsultation as it is now: the practice may have moved it meanwhile, or called it off. */
@Service()
export class CurrentRecord {
  private readonly requests = inject(Requests);

  /** Null without an answer. */
  async of(record: TeleconsultRecord): Promise<TeleconsultRecord | null> {
    const now = await this.ask(record.key);
    if (isNone(now)) return this.byNumber(record);
    // The video room's name comes with the waiting room's events alone.
    return now && String(now.id) === String(record.id) ? { ...record, ...now, jitsi: now.jitsi || record.jitsi } : null;
  }

  /** The server says that nothing has this key: it is mistyped, or its teleconsultation was called off. */
  async isUnknown(telekey: string): Promise<boolean> {
    return isNone(await this.ask(telekey));
  }

  /** A key may end before its teleconsultation does. Only a record that says so was called off: what isn't found says nothing. */
  private async byNumber(record: TeleconsultRecord): Promise<TeleconsultRecord | null> {
    const fields = { action: 'detail', id: record.id_doctor, id_teleconsult: record.id };
    const [now] = (await this.requests.list<Reply>('teleconsult/', fields, { quiet: true })) ?? [];
    return now?.patient ? { ...record, datetime: now.datetime, duree: now.duree, status: now.status } : null;
  }

  private async ask(telekey: string): Promise<Reply | undefined> {
    return listOf<Reply>(await this.requests.read('Teleconsult/', { action: 'detail', telekey }, { quiet: true }))[0];
  }
}
