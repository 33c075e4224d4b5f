import { Service } from '@angular/core';
import type { PatientProfileRecord, PersonalData } from '../records/patient-profile';
import { Account } from './account';
import { dashDate, practiceTime } from './dates';

/** The signed-in patient's account. */
@Service()
export class PatientAccount extends Account<PatientProfileRecord> {
  constructor() {
    super('id_patient', 'patientInfo/');
  }

  /** Saves what the patient has edited, and shows it on every screen. */
  async save(data: PersonalData): Promise<void> {
    const { name: firstname, lname: lastname, ...others } = data;
    await this.requests.write(this.endpoint, { action: 'edit', id: this.id, firstname, lastname, ...others });
    this.edit(data);
  }

  /** An appointment that was made without an account becomes the patient's own. */
  async claim(idrdv: string): Promise<void> {
    await this.requests.write('patient/rdv/', { action: 'linkApp', id: this.id, idrdv, start: dashDate(practiceTime()) }, { quiet: true });
  }
}
