import { inject, Service } from '@angular/core';
import { isoDate, practiceTime } from '../core/dates';
import { DoctorAccount } from '../core/doctor-account.service';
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

  /** Writes to all of them. */
  async write(title: string, body: string): Promise<void> {
    const today = isoDate(practiceTime(this.doctorAccount.medecinData()?.pays_doc));
    const arrived = async () =>
      (await this.broadcasts()).some(
        (one) => one.title.trim() === title.trim() && one.body.trim() === body.trim() && isoDate(one.date_create) === today,
      );
    await this.requests.once('patientFollows/', { i_doctor: this.doctorAccount.id, action: 'BroadcastNotification', title, body }, arrived);
  }
}
