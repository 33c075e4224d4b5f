import { inject, Service, signal } from '@angular/core';
import { recordOf } from './form';
import { Requests } from './requests.service';
import { Session } from './session.service';

/** How much the signed-in patient has not read yet. */
@Service()
export class UnreadCounts {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  readonly nbNotif = signal(0);
  readonly nbMsg = signal(0);

  constructor() {
    this.auth.ending.subscribe(() => this.show({}));
  }

  async getPatientNotifaction(): Promise<void> {
    const i_login = this.auth.medecin()?.data.id_login;
    if (!i_login) return;
    const counts = recordOf<{ notif?: number; msg?: number }>(await this.requests.read('getpatientnotif/', { action: 'count', i_login }, { quiet: true }));
    if (counts) this.show(counts);
  }

  private show({ notif = 0, msg = 0 }): void {
    this.nbNotif.set(Number(notif));
    this.nbMsg.set(Number(msg));
  }
}
