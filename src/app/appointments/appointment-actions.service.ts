import { inject, Service } from '@angular/core';
import { AnalyticsService } from '../core/analytics.service';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { underWay } from '../core/under-way';
import { Dialer } from '../device/dialer';
import type { AgendaEvent, PatientRecord } from '../records/agenda';
import { AgendaWorkerService } from './agenda-worker.service';

/** What can be done with an appointment from any of its cards. */
@Service()
export class AppointmentActions {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(Session);
  private readonly dialer = inject(Dialer);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly status = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);
  private readonly confirming = underWay({ cover: true });

  /** Accepts a patient's request. The agenda is read again in every case, since a reply can be lost. */
  async Confirmer(appid: string): Promise<void> {
    await this.confirming.run(async () => {
      const id = this.auth.medecin()?.data.id_doctor;
      try {
        await this.requests.write('appointments/', { action: 'confirm', id, appid });
        this.analytics.trackEventSegment('Doctor Calendar Event', { appointment_id: appid, doctor_id: id, appointment_action: 'confirm' });
        void this.popUps.success('Rendez-vous Confirmé');
        await this.worker.getAllEventInit();
      } catch (error) {
        await this.explain(appid, 'En cours');
        throw error;
      }
    });
  }

  /** After a refusal the agenda is read again. If the appointment is no longer of this type, somebody was quicker: that is said. */
  async explain(appid: string, type: AgendaEvent['type']): Promise<void> {
    if ((await this.worker.getAllEventInit()) && this.worker.event(appid)?.type !== type) this.status.showOutdated();
  }

  /** Calls a patient, once the doctor has seen the number. */
  async CallNumber({ phone, country }: PatientRecord): Promise<void> {
    if (!phone) return;
    const number = country?.toLowerCase() === 'tn' ? `+216${phone}` : phone;
    const yes = await this.popUps.ask({ title: 'Confirmer !', text: `êtes-vous sûr d'appeler ce numéro ${number}`, yes: 'Appeler', no: 'Annuler', dir: 'ltr' });
    if (yes) this.dialer.call(number);
  }
}
