/*
 * Confirms a patient's request and dials a patient's number on behalf of the screens that show
 * appointments. Confirmer wraps confirm in what a card needs around it: the agenda is marked once
 * confirm has resolved, and renewed whatever the outcome. Called on its own, confirm neither marks
 * nor renews the agenda. CallNumber shares no state with the other two.
 */
import { inject, Service } from '@angular/core';
import { AnalyticsService } from '../core/analytics.service';
import { DataFiles } from '../core/data-files.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { taskOf } from '../core/done';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { underWay } from '../core/under-way';
import { Dialer } from '../device/dialer';
import type { AgendaEvent, PatientRecord } from '../records/agenda';
import { AgendaWorkerService } from './agenda-worker.service';
import { Decisions, type Standing } from './decisions.service';
import { callNumber } from './event-majr/call-number';

/** What can be done with an appointment from any of its cards. */
@Service()
export class AppointmentActions {
  private readonly analytics = inject(AnalyticsService);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly decisions = inject(Decisions);
  private readonly dialer = inject(Dialer);
  private readonly dataFiles = inject(DataFiles);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly worker = inject(AgendaWorkerService);
  private readonly confirming = underWay({ cover: true, each: true });

  /** Accepts a patient's request, as its card shows it. */
  async Confirmer(event: AgendaEvent): Promise<void> {
    const { id_appointment: appointment_id } = event;
    await this.confirming.run(async () => {
      try {
        await this.confirm(appointment_id, event);
        // Reached only when confirm has not thrown: a rejection skips the mark, the analytics
        // event and the message, and goes straight to finally.
        this.worker.showConfirmed(appointment_id);
        this.analytics.trackEventSegment('Doctor Calendar Event', {
          appointment_id,
          doctor_id: this.doctorAccount.id,
          appointment_action: 'confirm',
        });
        // Not awaited, so the agenda is renewed without waiting for the message to settle.
        void this.popUps.success('Rendez-vous Confirmé');
      } finally {
        // After a failure too: only the answer may have got lost.
        this.worker.renew();
      }
    });
  }

  /** Sends the confirmation, for every screen that shows a patient's request. */
  async confirm(appid: string, seen: Standing): Promise<void> {
    // One object is both the body sent and what taskOf is given, so the two can't differ.
    const form = { action: 'confirm', id: this.doctorAccount.id, appid };
    const send = () => this.requests.write('appointments/', form);
    await this.decisions.carryOut(seen, () => this.worker.look({ id_appointment: appid, startTime: seen.startTime }), [
      { task: taskOf('appointments/', form), makes: { type: 'Confirmé' }, send },
    ]);
  }

  /** Calls a patient, once the doctor has seen the number. */
  async CallNumber(patient: PatientRecord): Promise<void> {
    if (!patient.phone) return;
    // A failed load of the country list becomes null here; a rejection would end the method before
    // the question is asked.
    const number = callNumber(patient, await this.dataFiles.getAllCountry().catch(() => null));
    const yes = await this.popUps.ask({
      title: 'Confirmer !',
      text: `êtes-vous sûr d'appeler ce numéro ${number}`,
      yes: 'Appeler',
      no: 'Annuler',
      dir: 'ltr',
    });
    // The same string that stood in the question is dialled.
    if (yes) this.dialer.call(number);
  }
}
