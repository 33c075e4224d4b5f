import { inject, Service } from '@angular/core';
import { AnalyticsService } from '../core/analytics.service';
import { DataFiles } from '../core/data-files.service';
import { taskOf } from '../core/done';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { underWay } from '../core/under-way';
import { Dialer } from '../device/dialer';
import type { PatientRecord, RdvStatus } from '../records/agenda';
import { AgendaWorkerService } from './agenda-worker.service';
import { callNumber } from './event-majr/call-number';

/** What an appointment is after each step. */
const outcomes: Readonly<Record<string, RdvStatus>> = { confirm: 'Confirmé', cancel: 'Annulé', complete: 'Effectué', noshow: 'Noshow', delete: 'Supprimé' };

/** What can be done with an appointment from any of its cards. */
@Service()
export class AppointmentActions {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(Session);
  private readonly dialer = inject(Dialer);
  private readonly files = inject(DataFiles);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly status = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);
  private readonly confirming = underWay({ cover: true });

  /** Accepts a patient's request. */
  async Confirmer(appid: string): Promise<void> {
    await this.confirming.run(async () => {
      const id = this.auth.medecin()?.data.id_doctor;
      try {
        await this.requests.write('appointments/', { action: 'confirm', id, appid });
      } catch (error) {
        if (!(await this.doneAllTheSame(appid, 'confirm', 'En cours'))) throw error;
      }
      this.analytics.trackEventSegment('Doctor Calendar Event', { appointment_id: appid, doctor_id: id, appointment_action: 'confirm' });
      void this.popUps.success('Rendez-vous Confirmé');
      await this.worker.getAllEventInit();
    });
  }

  /**
   * After a failure the server is asked how far the appointment is: only the reply may have been lost. If it has become neither what was
   * wished nor stayed what it was, somebody was quicker, and that is said.
   */
  async doneAllTheSame(appid: string, action: string, before: RdvStatus): Promise<boolean> {
    const now = await this.worker.statusNow(appid);
    const done = !!now && now === outcomes[action];
    if (done) this.status.forgive(taskOf('appointments/', { action }));
    else if (now && now !== before) {
      this.status.showOutdated();
      void this.worker.getAllEventInit();
    }
    return done;
  }

  /** Calls a patient, once the doctor has seen the number. */
  async CallNumber(patient: PatientRecord): Promise<void> {
    if (!patient.phone) return;
    const number = callNumber(patient, await this.files.getAllCountry().catch(() => null));
    const yes = await this.popUps.ask({ title: 'Confirmer !', text: `êtes-vous sûr d'appeler ce numéro ${number}`, yes: 'Appeler', no: 'Annuler', dir: 'ltr' });
    if (yes) this.dialer.call(number);
  }
}
