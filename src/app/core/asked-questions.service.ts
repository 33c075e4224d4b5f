import { inject, Service } from '@angular/core';
import type { QuestionRecord } from '../records/question';
import type { Fields } from './form';
import { Requests } from './requests.service';
import { Session } from './session.service';

/** What the signed-in patient has asked. */
@Service()
export class AskedQuestions {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  list(): Promise<QuestionRecord[]> {
    return this.requests.list('PatientQuestions/', this.fields());
  }

  /** Reads the patient's questions where nobody waits for them; null if the server doesn't tell. */
  listQuietly(): Promise<QuestionRecord[] | null> {
    return this.requests.list('PatientQuestions/', this.fields(), { quiet: true });
  }

  private fields(): Fields {
    return { action: 'View', i_login: this.auth.medecin()?.data.id_login };
  }
}
