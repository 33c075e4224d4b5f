import { inject, Service } from '@angular/core';
import { isoDate, practiceTime } from '../core/dates';
import { listOf, recordOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { BroadcastRecord, FollowerRecord } from '../records/follower';

/** Those who follow the signed-in doctor, for his secretary too, and what he writes to them. */
@Service()
export class Followers {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  /** The server says null when nobody follows him. */
  getFollows(): Promise<FollowerRecord[]> {
    return this.list('followsDoctor', (reply) => reply ?? []);
  }

  broadcasts(): Promise<BroadcastRecord[]> {
    return this.list('GetBroadcasts', (reply) => recordOf<{ response?: unknown }>(reply)?.response);
  }

  /** Writes to all of them. */
  async write(title: string, body: string): Promise<void> {
    const today = isoDate(practiceTime(this.auth.medecinData()?.pays_doc));
    const arrived = async () => (await this.broadcasts()).some((one) => one.title.trim() === title.trim() && one.body.trim() === body.trim() && one.date_create.startsWith(today));
    await this.requests.once('patientFollows/', { i_doctor: this.doctor, action: 'BroadcastNotification', title, body }, arrived);
  }

  private get doctor(): string | undefined {
    return this.auth.medecin()?.data.id_doctor;
  }

  private async list<T extends object>(action: string, listIn: (reply: unknown) => unknown): Promise<T[]> {
    const fields = { i_doctor: this.doctor, action };
    const list = listIn(await this.requests.read('patientFollows/', fields));
    return Array.isArray(list) ? listOf<T>(list) : this.requests.refuse('patientFollows/', fields);
  }
}
