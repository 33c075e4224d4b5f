import { inject, Service } from '@angular/core';
import { recordOf } from './form';
import { Latest } from './latest';
import { personal } from './personal';
import { Requests } from './requests.service';
import { Session } from './session.service';

/** How much the signed-in patient has not read yet. */
@Service()
export class UnreadCounts {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();

  readonly nbNotif = personal(() => 0);
  readonly nbMsg = personal(() => 0);

  async getPatientNotifaction(): Promise<void> {
    const { id_login: i_login, id_patient } = this.auth.medecin()?.data ?? {};
    // Nothing of a practice shows them.
    if (!id_patient) return;
    const current = this.latest.start();
    const counts = recordOf<{ notif?: number; msg?: number }>(
      await this.requests.read('getpatientnotif/', { action: 'count', i_login }, { quiet: true }),
    );
    if (!counts || !current()) return;
    this.nbNotif.set(Number(counts.notif ?? 0));
    this.nbMsg.set(Number(counts.msg ?? 0));
  }
}
