import { inject, Service } from '@angular/core';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { Section, texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';

type CancelTexts = Pick<Section<'user-agenda'>, 'Confirmer' | 'Voulez' | 'Oui' | 'Non' | 'annuler'>;

/** Cancels an appointment of the signed-in patient, once he has said yes. */
@Service()
export class CancelAppointment {
  private readonly auth = inject(Session);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly texts = texts('user-agenda');
  readonly busy = underWay();

  /** Null when he didn't want it after all. After false the appointment is read again, since a reply can be lost. */
  async ask({ id_appointment }: Pick<PatientRdvRecord, 'id_appointment'>, texts: CancelTexts = this.texts()): Promise<boolean | null> {
    const { Confirmer: title, Voulez: text, Oui: yes, Non: no, annuler: done } = texts;
    if (this.busy() || !(await this.popUps.ask({ title, text, yes, no, destroys: true }))) return null;
    const cancelled = await this.busy.run(async () => {
      await this.requests.write('patient/rdv/', { action: 'cancel', appid: id_appointment, id: this.auth.medecin()?.data.id_patient });
      void this.popUps.toast(done, 3000);
      return true;
    });
    return !!cancelled;
  }
}
