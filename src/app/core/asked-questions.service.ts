import { inject, Service } from '@angular/core';
import type { QuestionRecord } from '../records/question';
import { Requests } from './requests.service';
import { Session } from './session.service';

/** What the signed-in patient has asked. */
@Service()
export class AskedQuestions {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  list(): Promise<QuestionRecord[]> {
    return this.requests.list('PatientQuestions/', { action: 'View', i_login: this.auth.medecin()?.data.id_login });
  }
}
