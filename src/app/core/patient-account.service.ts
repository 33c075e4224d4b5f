import { Service } from '@angular/core';
import type { PatientProfileRecord, PersonalData } from '../records/patient-profile';
import { Account } from './account';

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
}
