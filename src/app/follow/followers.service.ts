import { inject, Service } from '@angular/core';
import { DoctorAccount } from '../core/doctor-account.service';
import { alike } from '../core/meanwhile';
import { Requests } from '../core/requests.service';
import type { BroadcastRecord, FollowerRecord } from '../records/follower';

/** Those who follow the signed-in doctor, for his secretary too, and what he writes to them. */
@Service()
export class Followers {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly requests = inject(Requests);

  getFollows(): Promise<FollowerRecord[]> {
    return this.requests.list('patientFollows/', { i_doctor: this.doctorAccount.id, action: 'followsDoctor' });
  }

  broadcasts(): Promise<BroadcastRecord[]> {
    return this.requests.list('patientFollows/', { i_doctor: this.doctorAccount.id, action: 'GetBroadcasts' });
  }

  /** Writes to all of them. The same words on another `visit` are another notice. */
  async write(title: string, body: string, visit: number): Promise<void> {
    const i_doctor = this.doctorAccount.id;
    const same = async () => {
      const sent = await this.requests.list<BroadcastRecord>('patientFollows/', { i_doctor, action: 'GetBroadcasts' }, { quiet: true });
      // Each is known by its moment.
      return sent && sent.filter((one) => alike([one.title, one.body], [title, body])).map((one) => ({ id: one.date_create }));
    };
    const fields = { i_doctor, action: 'BroadcastNotification', title, body };
    await this.requests.once('patientFollows/', fields, same, { wish: JSON.stringify([fields, visit]) });
  }
}
