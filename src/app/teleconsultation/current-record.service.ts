import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { Requests } from '../core/requests.service';
import type { TeleconsultRecord } from '../records/teleconsult';

/** A teleconsultation as it is now: the practice may have moved it meanwhile, or called it off. */
@Service()
export class CurrentRecord {
  private readonly requests = inject(Requests);

  /** Null without an answer. Of one that was called off the server doesn't know the key any more. */
  async of(record: TeleconsultRecord): Promise<TeleconsultRecord | null> {
    const reply = await this.requests.read('Teleconsult/', { action: 'detail', telekey: record.key }, { quiet: true });
    const [now] = listOf<TeleconsultRecord & { response?: string }>(reply);
    if (now?.response === 'No Record Find!') return { ...record, status: 'Annulé' };
    // The video room's name comes with the waiting room's events alone.
    return now && String(now.id) === String(record.id) ? { ...record, ...now, jitsi: now.jitsi || record.jitsi } : null;
  }
}
