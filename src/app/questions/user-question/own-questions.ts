import { computed, inject, Service, signal } from '@angular/core';
import { listOf } from '../../core/form';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import type { QuestionRecord } from '../../records/question';
import { PagedList } from '../../ui/lists/paged-list/paged-list';

/** What the signed-in patient has asked; it comes whole. */
@Service({ autoProvided: false })
export class OwnQuestions {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  /** He has asked at least once. */
  readonly any = signal(false);
  private readonly mesQ = new PagedList<QuestionRecord>(async (_page, current) => {
    const questions = listOf<QuestionRecord>(await this.requests.read('PatientQuestions/', { action: 'View', i_login: this.auth.medecin()?.data.id_login }));
    if (questions.length && current()) this.any.set(true);
    return questions;
  }, { pageSize: Infinity });

  readonly all = this.mesQ.rows;
  /** Those without a title are not shown. */
  readonly list = { ...this.view(), rows: computed(() => this.all().filter(({ title }) => title != null)) };

  /** Reads them anew; those that are there stay until the answer has come. True when there are any. */
  async load(): Promise<boolean> {
    await this.mesQ.refresh();
    return this.mesQ.state() === 'end' && this.all().length > 0;
  }

  remove(question: QuestionRecord): void {
    this.all.update((questions) => questions.filter((one) => one !== question));
  }

  forget(): void {
    this.mesQ.drop();
    this.all.set([]);
    this.any.set(false);
  }

  private view() {
    const { state, query } = this.mesQ;
    return { state, query, more: () => this.mesQ.more() };
  }
}
