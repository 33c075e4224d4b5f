/*
 * Reads the questions of the signed-in patient, with the login id taken from the session at the
 * moment of the call. Nothing is kept here, so each call asks again.
 */
import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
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
