import { inject, Service } from '@angular/core';
import { Latest } from '../../core/latest';
import { PatientAccount } from '../../core/patient-account.service';
import { TelemedService } from '../../live/telemed.service';

/** A signed-in patient is present on the phone line while looking at doctors, and sees whether each doctor is there too. */
@Service({ autoProvided: false })
export class PhoneLine {
  private readonly patientAccount = inject(PatientAccount);
  private readonly telemed = inject(TelemedService);
  private readonly latest = new Latest();
  private joining: Promise<void> = Promise.resolve();
  private patient: string | null = null;
  /** The patient and the doctor of the open question. */
  private asked: [string, string] | null = null;

  join(): void {
    this.joining = this.enter(this.latest.start());
  }

  /** Asks whether a doctor is on the line, and no longer about the doctor before. */
  async check(doctor: string, current: () => boolean): Promise<void> {
    await this.joining;
    if (!this.patient || !current()) return;
    this.close();
    this.telemed.checkConnectivity(`dr${doctor}`, `pt${this.patient}`);
    this.asked = [this.patient, doctor];
  }

  leave(): void {
    this.latest.drop();
    if (this.patient) this.telemed.disconnect_from_call();
    this.patient = null;
    this.close();
  }

  private close(): void {
    if (this.asked) this.telemed.closeChecked(...this.asked);
    this.asked = null;
  }

  private async enter(current: () => boolean): Promise<void> {
    // Right after a log-in nobody has loaded the patient's record yet.
    const record = await this.patientAccount.known();
    if (!record?.id_patient || !current()) return;
    this.patient = String(record.id_patient);
    this.telemed.connectSocket('jointocall', {
      id_patient: this.patient,
      name: `${record.name ?? ''} ${record.lname ?? ''}`,
      phone: record.phone ?? '',
    });
  }
}
