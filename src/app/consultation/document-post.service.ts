import { inject, Service } from '@angular/core';
import { Messages } from '../chat/messages.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { listOf } from '../core/form';
import { stillHere } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { RequestFailed } from '../core/request-failed';
import { idsOf } from '../core/requests.service';
import { Session } from '../core/session.service';
import { DeviceStore } from '../device/store';
import type { RecordId, SentDocuments, TeleconsultDocumentEntry } from '../records/teleconsult';
import { documentsOf } from '../teleconsultation/medical-file';
import { MedicalFiles } from '../teleconsultation/medical-files.service';
import { DoctorConsultations } from './doctor-consultations.service';

const except = (all: unknown, id: RecordId) => listOf<SentDocuments>(all).filter((one) => String(one.id) !== String(id));

/**
 * Brings documents to a patient: they are stored with the teleconsultation, and a message leads there. Between the two the app may be
 * closed, or the line break: the phone keeps what is under way, and another try sends only what is missing.
 */
@Service()
export class DocumentPost {
  private readonly consultations = inject(DoctorConsultations);
  private readonly device = inject(DeviceStore);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly inbox = inject(Messages);
  private readonly medicalFiles = inject(MedicalFiles);
  private readonly popUps = inject(PopUps);

  constructor() {
    inject(Session).authenticationState.subscribe((signedIn) => signedIn && void this.resume());
  }

  /** What the end of the app, or of a session, has interrupted goes out by itself. */
  private async resume(): Promise<void> {
    const here = stillHere();
    for (const { id, to, documents } of listOf<SentDocuments>(await this.device.get('sent-documents'))) {
      if (!here()) return;
      try {
        await this.send(id, to, documents);
        this.confirm();
      } catch (error) {
        // It has been said, and the next start tries again.
        if (!(error instanceof RequestFailed)) throw error;
      }
    }
  }

  confirm(): void {
    void this.popUps.toast('Document(s) envoyé(s) avec succèss');
  }

  /** Settles when the patient has the documents, and knows of them. */
  async send(id: RecordId, to: string, documents: readonly TeleconsultDocumentEntry[]): Promise<void> {
    const message = `ordonnance#${id}`;
    const earlier = listOf<SentDocuments>(await this.device.get('sent-documents')).find((one) => String(one.id) === String(id));
    await this.keep({ id, to, documents, before: earlier?.before });
    const said = async () => (to ? [...idsOf(await this.inbox.sameWords(to, message))] : []);
    // Until the documents are there nobody is told of them: what was said before is read meanwhile.
    const read = earlier?.before ?? said().catch(() => undefined);
    if (documents.length) await this.store(id, documents, !!earlier);
    const before = (await read) ?? (await said());
    await this.keep({ id, to, documents: [], before });
    if (to) {
      const isTold = earlier?.before && (await this.inbox.sameWords(to, message)).some((one) => !before.includes(String(one.id)));
      if (!isTold) await this.inbox.send(to, message, {}, new Set(before));
      await this.inbox.announce(to, message, 'vous a envoyé un ficher médical');
    }
    await this.device.update('sent-documents', (all) => except(all, id));
  }

  /** Documents that never arrived, and that the doctor has given up, stay away. */
  async giveUp(id: RecordId): Promise<void> {
    await this.device.update('sent-documents', (all) =>
      listOf<SentDocuments>(all).filter((one) => !one.documents.length || String(one.id) !== String(id)),
    );
  }

  private async keep(sent: SentDocuments): Promise<void> {
    await this.device.update('sent-documents', (all) => [...except(all, sent.id), sent]);
  }

  private async store(id: RecordId, documents: readonly TeleconsultDocumentEntry[], again: boolean): Promise<void> {
    const consultation = { id, id_doctor: this.doctorAccount.id ?? '' };
    const there = again ? documentsOf(await this.medicalFiles.detail(consultation)).doctor : [];
    const missing = documents.filter(({ src }) => !there.some((one) => one.src.endsWith(src)));
    await this.consultations.sendDocuments(id, documents, missing);
  }
}
