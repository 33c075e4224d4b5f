import { inject, Service } from '@angular/core';
import { DoctorAccount } from '../core/doctor-account.service';
import { alike } from '../core/meanwhile';
import { Requests } from '../core/requests.service';
import type { BroadcastRecord, FollowerRecord } from '../records/follower';

/** The patients who follow a doctor, and what they are written: for the doctor and the secretary. */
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

  /** Writes to all followers. Words that are sent again on another `visit` are another notice. */
  async write(title: string, body: string, visit: number): Promise<void> {
    const i_doctor = this.doctorAccount.id;
    const same = async () => {
      const sent = await this.requests.list<BroadcastRecord>('patientFollows/', { i_doctor, action: 'GetBroadcasts' }, { quiet: true });
      // Each notice is known by the moment at which it was sent.
      return sent && sent.filter((one) => alike([one.title, one.body], [title, body])).map((one) => ({ id: one.date_create }));
    };
    const fields = { i_doctor, action: 'BroadcastNotification', title, body };
    await this.requests.once('patientFollows/', fields, same, { wish: JSON.stringify([fields, visit]) });
  }
}
