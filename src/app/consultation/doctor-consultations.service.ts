import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { AgendaWorkerService } from '../appointments/agenda-worker.service';
import { DoctorAccount } from '../core/doctor-account.service';
import type { Fields } from '../core/form';
import { type Quiet, Requests } from '../core/requests.service';
import type { RecordId, TeleconsultDocumentEntry, TeleconsultRecord } from '../records/teleconsult';

type Endpoint = 'teleconsult/' | 'Teleconsult/';

/** What changes the appointment, which the agenda shows as well. */
const decisions = ['confirm', 'cancel', 'close'];

/** The doctor's teleconsultations on the server; the two endpoints differ by more than their letter. */
@Service()
export class DoctorConsultations {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly worker = inject(AgendaWorkerService);
  private readonly requests = inject(Requests);
  /** Documents that a patient has now, with the names under which they are stored. */
  readonly sent = new Subject<{ id: RecordId; documents: readonly TeleconsultDocumentEntry[] }>();

  /** Requested and accepted teleconsultations, of all days. */
  list(): Promise<TeleconsultRecord[]>;
  list(options: Quiet): Promise<TeleconsultRecord[] | null>;
  list(options?: Quiet): Promise<TeleconsultRecord[] | null> {
    return this.requests.list('Teleconsult/', { action: 'listconsult', id: this.doctorAccount.id }, options);
  }

  /** The fields of a request that does something about a teleconsultation. */
  form(action: string, id_teleconsult: RecordId): Fields {
    return { id: this.doctorAccount.id, id_teleconsult, action };
  }

  /** Accepts, refuses or closes a teleconsultation, or adds to it. */
  async act(action: string, id_teleconsult: RecordId, fields: Fields = {}, endpoint: Endpoint = 'teleconsult/'): Promise<void> {
    try {
      await this.requests.write(endpoint, { ...this.form(action, id_teleconsult), ...fields });
    } finally {
      // After a failure too: the appointment has changed meanwhile, or only the reply was lost.
      if (decisions.includes(action)) this.worker.renew();
    }
  }

  /** Brings documents to the patient; of another try only those that are `missing`. */
  async sendDocuments(id: RecordId, documents: readonly TeleconsultDocumentEntry[], missing = documents): Promise<void> {
    if (missing.length) await this.act('docs', id, { files: JSON.stringify(missing) });
    this.sent.next({ id, documents });
  }

  /** Sends the patient the key and the link to join with, as a text message. */
  async linkBySms({ key, patient }: TeleconsultRecord): Promise<void> {
    await this.requests.write('teleconsult/', {
      action: 'linkbysms',
      telephone: patient.phone,
      telekey: key,
      id_doctor: this.doctorAccount.id,
    });
  }
}
