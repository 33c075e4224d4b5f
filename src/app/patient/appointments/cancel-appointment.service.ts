import { inject, Service } from '@angular/core';
import { isoDateTime } from '../../core/dates';
import { type Fields, listOf, recordOf } from '../../core/form';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { actionsOf, isCancelled } from './appointments';

type Seen = Pick<PatientRdvRecord, 'id_appointment' | 'date_time' | 'status_id' | 'payed'>;

/** Cancels an appointment of the signed-in patient, if it still is the one to which he has said yes. */
@Service()
export class CancelAppointment {
  private readonly auth = inject(Session);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly texts = texts('user-agenda');
  private readonly controls = texts('controls');
  readonly busy = underWay({ each: true });

  /** The appointment as it is now; undefined when the server doesn't tell. */
  private async look(appointement_id: string): Promise<PatientRdvRecord | undefined> {
    const caller = this.auth.isAuthenticatedPatient() ? { id: this.auth.medecin()?.data.id_patient } : {};
    const reply = recordOf<{ appointment?: unknown }>(
      await this.requests.read('patient/rdv/', { ...caller, action: 'get', appointement_id }, { quiet: true }),
    );
    // Who hasn't signed in gets the appointment alone.
    return listOf<PatientRdvRecord>(reply?.appointment ?? [reply])[0];
  }

  /** What the practice has made of an appointment since it was shown, if that is another time, or one that can't be cancelled any more. It is said. */
  async changed(seen: Seen): Promise<PatientRdvRecord | undefined> {
    const now = await this.look(seen.id_appointment);
    const moved = !!seen.date_time && isoDateTime(now?.date_time) !== isoDateTime(seen.date_time);
    // One that is paid can still be cancelled by its link.
    if (!now?.date_time || (!moved && (actionsOf(now).cancel || !actionsOf(seen).cancel))) return undefined;
    const { annuler, modifie } = this.texts();
    void this.popUps.toast(isCancelled(now) ? annuler : modifie, 5000);
    return now;
  }

  /** Has it cancelled, by the patient who names himself or by whoever holds its link. */
  async cancel(appid: string, caller: Fields = {}): Promise<object> {
    const arrived = async () => {
      const now = await this.look(appid);
      return now && isCancelled(now) && { response: now.status };
    };
    return (await this.requests.write('patient/rdv/', { ...caller, action: 'cancel', appid }, { arrived })) as object;
  }

  /**
   * Null when he didn't want it after all, and the appointment itself when it has changed: it stays then. After false it is read again,
   * since a reply can be lost.
   */
  async ask(rdv: Seen): Promise<boolean | PatientRdvRecord | null> {
    const { Confirmer: title, Voulez: text, annuler: done } = this.texts();
    const { oui: yes, non: no } = this.controls();
    if (this.busy() || !(await this.popUps.ask({ title, text, yes, no, destroys: true }))) return null;
    const answer = await this.busy.run(async () => {
      const now = await this.changed(rdv);
      if (now) return now;
      await this.cancel(rdv.id_appointment, { id: this.auth.medecin()?.data.id_patient });
      void this.popUps.toast(done, 3000);
      return true;
    });
    return answer ?? false;
  }
}
