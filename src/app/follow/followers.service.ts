import { inject, Service } from '@angular/core';
import { isoDate, practiceTime } from '../core/dates';
import { listOf, recordOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { BroadcastRecord, FollowerRecord } from '../records/follower';

/** Those who follow the signed-in doctor, for his secretary too, and what he writes to them. A list is null when it could not be had. */
@Service()
export class Followers {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  async getFollows(): Promise<FollowerRecord[] | null> {
    const reply = await this.ask('followsDoctor').catch(() => undefined);
    // Nobody follows him.
    if (reply === null) return [];
    return Array.isArray(reply) ? listOf<FollowerRecord>(reply) : null;
  }

  async broadcasts(): Promise<BroadcastRecord[] | null> {
    const reply = recordOf<{ response?: unknown }>(await this.ask('GetBroadcasts').catch(() => null));
    return reply && !('error' in reply) && Array.isArray(reply.response) ? listOf<BroadcastRecord>(reply.response) : null;
  }

  /** Writes to all of them. */
  async write(title: string, body: string): Promise<void> {
    const today = isoDate(practiceTime(this.auth.medecinData()?.pays_doc));
    const arrived = async () => (await this.broadcasts())?.some((one) => one.title.trim() === title.trim() && one.body.trim() === body.trim() && one.date_create.startsWith(today));
    await this.requests.once('patientFollows/', { i_doctor: this.auth.medecin()?.data.id_doctor, action: 'BroadcastNotification', title, body }, arrived);
  }

  private ask(action: string): Promise<unknown> {
    return this.requests.read('patientFollows/', { i_doctor: this.auth.medecin()?.data.id_doctor, action });
  }
}
