import { inject, Service } from '@angular/core';
import { Requests } from './requests.service';
import { Session } from './session.service';
import type { QuestionRecord } from '../records/question';

/** What the signed-in patient has asked. */
@Service()
export class AskedQuestions {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  list(): Promise<QuestionRecord[]> {
    return this.requests.list('PatientQuestions/', { action: 'View', i_login: this.auth.medecin()?.data.id_login });
  }
}
