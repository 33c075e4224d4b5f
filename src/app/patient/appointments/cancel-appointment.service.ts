import { inject, Service } from '@angular/core';
import { isoDateTime } from '../../core/dates';
import { type Fields, listOf, recordOf } from '../../core/form';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { actionsOf, isRdvCancelled } from './appointments';

type Seen = Pick<PatientRdvRecord, 'id_appointment' | 'date_time' | 'status_id' | 'payed'>;

/** Cancels an appointment, if it still is as it was when the patient said yes. `caller` names the patient; an appointment that was opened by its link needs none. */
@Service()
export class CancelAppointment {
  private readonly auth = inject(Session);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly texts = texts('user-agenda');
  private readonly controls = texts('controls');
  readonly busy = underWay({ each: true });

  private readonly patient = () => ({ id: this.auth.medecin()?.data.id_patient });

  /** Whether the signed-in patient's own list lacks the appointment; false when that can't be known. */
  async isForeign(appointement_id: string): Promise<boolean> {
    const fields = { ...this.patient(), action: 'get', appointement_id };
    const found = await this.requests.list('patient/rdv/', fields, { quiet: true, under: 'appointment' });
    return found?.length === 0;
  }

  /** The appointment as it is now; undefined when the server doesn't tell. */
  private async look(appointement_id: string, caller: Fields): Promise<PatientRdvRecord | undefined> {
    const reply = recordOf<{ appointment?: unknown }>(
      await this.requests.read('patient/rdv/', { ...caller, action: 'get', appointement_id }, { quiet: true }),
    );
    // By a link it comes alone, to its patient in a list.
    return listOf<PatientRdvRecord>(reply?.appointment ?? [reply])[0];
  }

  /** The appointment as it is now, if the practice has moved it since it was shown, or if it can't be cancelled any more: a notice then says so. */
  async changed(seen: Seen, caller: Fields = {}): Promise<PatientRdvRecord | undefined> {
    const now = await this.look(seen.id_appointment, caller);
    const moved = !!seen.date_time && isoDateTime(now?.date_time) !== isoDateTime(seen.date_time);
    // A paid appointment can still be cancelled by its link.
    if (!now?.date_time || (!moved && (actionsOf(now).cancel || !actionsOf(seen).cancel))) return undefined;
    const { annuler, modifie } = this.texts();
    void this.popUps.toast(isRdvCancelled(now) ? annuler : modifie, 5000);
    return now;
  }

  async cancel(appid: string, caller: Fields = {}): Promise<object> {
    const arrived = async () => {
      const now = await this.look(appid, caller);
      return now && isRdvCancelled(now) && { response: now.status };
    };
    return (await this.requests.write('patient/rdv/', { ...caller, action: 'cancel', appid }, { arrived })) as object;
  }

  /**
   * Asks the patient, then cancels. Null when the patient said no; the appointment itself when the practice has changed it, which then stays.
   * After false the list is read again, since a reply can be lost.
   */
  async ask(rdv: Seen): Promise<boolean | PatientRdvRecord | null> {
    const { Confirmer: title, Voulez: text, annuler: done } = this.texts();
    const { oui: yes, non: no } = this.controls();
    if (this.busy() || !(await this.popUps.ask({ title, text, yes, no, destroys: true }))) return null;
    const answer = await this.busy.run(async () => {
      const now = await this.changed(rdv, this.patient());
      if (now) return now;
      await this.cancel(rdv.id_appointment, this.patient());
      void this.popUps.toast(done, 3000);
      return true;
    });
    return answer ?? false;
  }
}
