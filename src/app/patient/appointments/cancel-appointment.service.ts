import { inject, Service } from '@angular/core';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { EndpointService } from '../../core/endpoint.service';
import { recordOf } from '../../core/form';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';

/** Cancels an appointment of the signed-in patient, once he has said yes. */
@Service()
export class CancelAppointment {
  private readonly auth = inject(EndpointService);
  private readonly popUps = inject(PopUps);
  private readonly trans = texts('user-agenda');
  readonly busy = underWay();

  /** True when the request went out: the appointment is then read again, since a reply can be lost. */
  async ask({ id_appointment }: Pick<PatientRdvRecord, 'id_appointment'>): Promise<boolean> {
    const { Confirmer: title, Voulez: text, Oui: yes, Non: no, annuler: done } = this.trans();
    if (this.busy() || !(await this.popUps.ask({ title, text, yes, no, destroys: true }))) return false;
    await this.busy.run(async () => {
      const reply = recordOf(await this.auth.sendPersonal('patient/rdv/', { action: 'cancel', appid: id_appointment, id: this.auth.medecin()?.data.id_patient }));
      // Only a reply that says so has cancelled.
      if (reply && 'response' in reply) void this.popUps.toast(done, 3000);
    });
    return true;
  }
}
