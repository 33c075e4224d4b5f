/*
 * Places a patient's call to a doctor: it records the call on the server, then either rings or
 * leaves a notice of a missed call. makeCall chooses the path and hands it to saveCall as missed,
 * where 1 rings and -1 notifies. The record comes first on both paths, because its id goes into
 * the ring or the notification.
 */
import { inject, Service } from '@angular/core';
import { texts } from '../../core/language.service';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { PhoneCalls } from '../../live/phone-calls.service';
import { TelemedService } from '../../live/telemed.service';
import { NotificationsService } from '../../notifications/notifications.service';
import type { CalledDoctor } from '../../records/socket';
import type { RecordId } from '../../records/teleconsult';

/** A patient calls his doctor inside the app. */
@Service()
export class PlaceCall {
  private readonly patientAccount = inject(PatientAccount);
  private readonly phoneCalls = inject(PhoneCalls);
  private readonly notifications = inject(NotificationsService);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly telemed = inject(TelemedService);
  private readonly texts = texts('userDoc');
  private readonly controls = texts('controls');

  /** Rings a doctor who is on the phone line; a doctor who isn't can be asked to call back. */
  async makeCall(doctor: CalledDoctor, loginid: string): Promise<void> {
    // Without a patient id nothing is asked, recorded or rung.
    if (!this.patientAccount.medecinData()?.id_patient) return;
    if (this.telemed.isOnline()) return this.saveCall(doctor, loginid, 1);
    const { notConnected: title, beRecalled: text } = this.texts();
    const { oui: yes, non: no } = this.controls();
    // Declining, like closing the question without a yes, leaves no record and sends no
    // notification.
    if (await this.popUps.ask({ title, text, yes, no })) await this.saveCall(doctor, loginid, -1);
  }

  private async saveCall(doctor: CalledDoctor, loginid: string, missed: 1 | -1): Promise<void> {
    const { id_patient = '', name = '', lname, phone } = this.patientAccount.medecinData() ?? {};
    // If the insert fails, the error goes up to the caller of makeCall, and neither the ring nor
    // the notification follows.
    const { id } = await this.requests.write<{ id: RecordId }>('vantuphone/', {
      id_caller: id_patient,
      id_receiver: doctor.id,
      is_patient: 1,
      name_caller: name,
      name_receiver: doctor.name,
      phone_patient: phone,
      missed,
      action: 'insert',
    });
    // The notification goes to the doctor's loginid and isn't awaited. The ring is awaited and
    // carries the full name, trimmed so that a missing lname leaves no trailing space.
    if (missed === -1)
      this.notifications.sendNotification(
        String(id),
        loginid,
        'Appel en absence',
        `Vous avez manqué un appel de ${name}`,
        '/vantu-phone',
        null,
      );
    else
      await this.telemed.patientMakeCall({ id_patient, name: `${name} ${lname ?? ''}`.trim(), phone: phone ?? '' }, doctor, id, (call) =>
        this.phoneCalls.show(call),
      );
  }
}
