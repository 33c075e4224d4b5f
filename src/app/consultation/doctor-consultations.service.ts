import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { AgendaWorkerService } from '../agenda/agenda-worker.service';
import { EndpointService } from '../core/endpoint.service';
import { type Fields, listOf, namesError } from '../core/form';
import { RequestFailed } from '../core/request-failed';
import type { RecordId, TeleconsultDocumentEntry, TeleconsultRecord } from '../records/teleconsult';

type Endpoint = 'teleconsult/' | 'Teleconsult/';

/** They change the appointment, which the agenda shows as well. */
const decisions = ['confirm', 'cancel', 'close'];

/** The doctor's teleconsultations on the server; the two endpoints differ by more than their letter. */
@Service()
export class DoctorConsultations {
  private readonly auth = inject(EndpointService);
  private readonly agenda = inject(AgendaWorkerService);
  /** Documents that a patient has now, with the names under which they are stored. */
  readonly sent = new Subject<{ id: RecordId; documents: readonly TeleconsultDocumentEntry[] }>();

  /** Requests and accepted ones, of all days. */
  async list(): Promise<TeleconsultRecord[]> {
    const reply = await this.ask('Teleconsult/', { action: 'listconsult', id: this.doctor });
    return listOf<TeleconsultRecord>(reply).filter(({ datetime }) => datetime);
  }

  /** One with both sides' documents and the private note. */
  async detail(id_teleconsult: RecordId): Promise<TeleconsultRecord> {
    const [record] = listOf<TeleconsultRecord>(await this.ask('teleconsult/', { id: this.doctor, id_teleconsult, action: 'detail' }));
    if (!record?.patient) throw new RequestFailed('There is no such record.');
    return record;
  }

  /** Does something about one. Rejects when it wasn't done, which has then been said. */
  async act(action: string, id_teleconsult: RecordId, fields: Fields = {}, endpoint: Endpoint = 'teleconsult/'): Promise<void> {
    await this.ask(endpoint, { id: this.doctor, id_teleconsult, action, ...fields });
    if (decisions.includes(action)) void this.agenda.getAllEventInit();
  }

  async sendDocuments(id: RecordId, documents: readonly TeleconsultDocumentEntry[]): Promise<void> {
    await this.act('docs', id, { files: JSON.stringify(documents) });
    this.sent.next({ id, documents });
  }

  /** Sends the key and the link to join with as a text message. */
  async linkBySms({ key, patient }: TeleconsultRecord): Promise<void> {
    await this.ask('teleconsult/', { action: 'linkbysms', telephone: patient.phone, telekey: key, id_doctor: this.doctor });
  }

  private get doctor(): string | undefined {
    return this.auth.medecin()?.data.id_doctor;
  }

  /** These endpoints answer in many ways; only an error says that nothing was done. */
  private async ask(endpoint: Endpoint, fields: Fields): Promise<unknown> {
    const reply = await this.auth.send(endpoint, fields);
    if (!namesError(reply) && !namesError(Array.isArray(reply) ? reply[0] : null)) return reply;
    return this.auth.refuse(endpoint, fields);
  }
}
