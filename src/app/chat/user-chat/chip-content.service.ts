import { inject, Service } from '@angular/core';
import { AskedQuestions } from '../../core/asked-questions.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import type { RdvRecord } from '../../records/agenda';
import type { InboxMessageRecord } from '../../records/inbox';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import type { DoctorQuestionRecord, QuestionRecord } from '../../records/question';
import { Messages } from '../messages.service';

/** By the first letters of a file that travels as text: some phones say of each that it is a picture. */
const types: Readonly<Record<string, string>> = { JVBERi: 'application/pdf', '/9j/': 'image/jpeg', iVBORw: 'image/png' };
const typed = (file: string) =>
  file.replace(/^data:[^,]*,(JVBERi|\/9j\/|iVBORw)/, (_, start: string) => `data:${types[start]};base64,${start}`);

/** Fetches what a message refers to; null when it is gone. */
@Service()
export class ChipContent {
  private readonly asked = inject(AskedQuestions);
  private readonly auth = inject(Session);
  private readonly inbox = inject(Messages);
  private readonly requests = inject(Requests);

  /** The documents that the server keeps with a message: each an address, or the file itself as one. */
  async documents({ id_inbox }: Pick<InboxMessageRecord, 'id_inbox'>): Promise<string[]> {
    const reply = await this.inbox.ask('attachment', { idi: id_inbox });
    const files: unknown = Array.isArray(reply) ? reply[0] : null;
    return Array.isArray(files) ? files.filter((file) => typeof file === 'string').map(typed) : [];
  }

  /** The question that a message continues: patients find it among their own. */
  async question({ qid }: Pick<InboxMessageRecord, 'qid'>): Promise<DoctorQuestionRecord | QuestionRecord | null> {
    const id_doctor = this.auth.medecin()?.data.id_doctor;
    if (id_doctor)
      return (await this.requests.list<DoctorQuestionRecord>('questions/', { id: id_doctor, action: 'detail', qid }))[0] ?? null;
    return (await this.asked.list()).find(({ id }) => String(id) === String(qid)) ?? null;
  }

  async appointment({ appid }: InboxMessageRecord): Promise<RdvRecord | PatientRdvRecord | null> {
    const { id_doctor, id_patient } = this.auth.medecin()?.data ?? {};
    const found = await this.requests.list<RdvRecord | PatientRdvRecord>(
      id_doctor ? 'appointments/' : 'patient/rdv/',
      { id: id_doctor || id_patient, action: 'get', appointement_id: appid },
      { under: 'appointment' },
    );
    return found[0] ?? null;
  }
}
