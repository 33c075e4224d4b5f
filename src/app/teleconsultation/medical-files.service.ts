import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { PatientAccount } from '../core/patient-account.service';
import { Requests } from '../core/requests.service';
import { Writing } from '../core/writing.service';
import type { RecordId, TeleconsultRecord } from '../records/teleconsult';
import type { ChosenFiles } from './chosen-files/chosen-files';
import type { MedicalTexts } from './medical-file';

interface Consultation {
  id: RecordId;
  id_doctor: RecordId;
}

/** The medical file of a teleconsultation, which the patient and his doctor both write. */
@Service()
export class MedicalFiles {
  private readonly patientAccount = inject(PatientAccount);
  private readonly requests = inject(Requests);
  private readonly writing = inject(Writing);

  /** The teleconsultation with both sides' documents and, for the doctor, his private note. */
  async detail({ id, id_doctor }: Consultation): Promise<TeleconsultRecord> {
    const fields = { action: 'detail', id: id_doctor, id_teleconsult: id };
    const [record] = listOf<TeleconsultRecord>(await this.requests.read('teleconsult/', fields));
    return record?.patient ? record : this.requests.refuse('teleconsult/', fields);
  }

  /**
   * Saves what this person has written, and adds the files; gives the names under which these are kept. The request replaces
   * all texts, so the others go out as the server has them now.
   */
  save(consultation: Consultation, texts: MedicalTexts, files?: ChosenFiles): Promise<string[]> {
    return this.writing.goesOut(this.send(consultation, texts, files));
  }

  private async send(consultation: Consultation, texts: MedicalTexts, files?: ChosenFiles): Promise<string[]> {
    const names = (await files?.upload()) ?? [];
    const record = await this.detail(consultation);
    const sent = texts.toSend(record);
    await this.requests.write('teleconsult/', {
      action: 'edit',
      // A patient names himself, whoever the teleconsultation was booked for.
      id_patient: this.patientAccount.id || record.patient.id_patient,
      id_teleconsult: consultation.id,
      ...sent,
      files: JSON.stringify(names),
    });
    texts.saved(sent);
    return names;
  }
}
