import { inject, Service, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { EndpointService } from '../../core/endpoint.service';
import { recordOf } from '../../core/form';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';

/** Cancels an appointment of the signed-in patient, once he has said yes. */
@Service()
export class CancelAppointment {
  private readonly alerts = inject(AlertController);
  private readonly auth = inject(EndpointService);
  private readonly popUps = inject(PopUps);
  private readonly trans = texts('user-agenda');
  readonly busy = signal(false);

  /** True when the request went out: the appointment is then read again, since a reply can be lost. */
  async ask({ id_appointment }: Pick<PatientRdvRecord, 'id_appointment'>): Promise<boolean> {
    const { Confirmer, Voulez, Non, Oui } = this.trans();
    const alert = await this.alerts.create({
      header: Confirmer, message: Voulez, buttons: [{ text: Non, role: 'cancel' }, { text: Oui, role: 'destructive' }],
    });
    await alert.present();
    if ((await alert.onWillDismiss()).role !== 'destructive' || this.busy()) return false;
    this.busy.set(true);
    try {
      const reply = recordOf(await this.auth.sendPersonal('patient/rdv/', { action: 'cancel', appid: id_appointment, id: this.auth.medecin()?.data.id_patient }));
      // Only a reply that says so has cancelled.
      if (reply && 'response' in reply) void this.popUps.toast(this.trans().annuler, 3000);
    } catch {
      // The status bar has said so.
    } finally {
      this.busy.set(false);
    }
    return true;
  }
}
