import { inject, Service } from '@angular/core';
import { listOf } from './form';
import { Requests } from './requests.service';
import { Session } from './session.service';
import type { QuestionRecord } from '../records/question';

/** What the signed-in patient has asked. */
@Service()
export class AskedQuestions {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  async list(): Promise<QuestionRecord[]> {
    return listOf(await this.requests.read('PatientQuestions/', { action: 'View', i_login: this.auth.medecin()?.data.id_login }));
  }
}
