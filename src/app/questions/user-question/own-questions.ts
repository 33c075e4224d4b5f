import { computed, inject, Service, signal } from '@angular/core';
import { AskedQuestions } from '../../core/asked-questions.service';
import type { QuestionRecord } from '../../records/question';
import { PagedList } from '../../ui/lists/paged-list/paged-list';

/** What the signed-in patient has asked; the list comes whole. */
@Service({ autoProvided: false })
export class OwnQuestions {
  private readonly asked = inject(AskedQuestions);
  /** The patient has asked at least once. */
  readonly any = signal(false);
  /** Whether the patient has asked anything is known, or couldn't be learnt. */
  readonly settled = signal(false);
  private readonly mesQ = new PagedList<QuestionRecord>(
    async (_page, current) => {
      const questions = await this.asked.list();
      if (questions.length && current()) this.any.set(true);
      return questions;
    },
    { pageSize: Infinity },
  );

  readonly all = this.mesQ.rows;
  /** Questions without a title are not shown. */
  readonly list = { ...this.view(), rows: computed(() => this.all().filter(({ title }) => title != null)) };

  /** Reads the patient's questions anew; those on show stay until the answer has come. False when it hasn't. */
  async load(): Promise<boolean> {
    await this.mesQ.refresh();
    if (this.mesQ.state() !== 'loading') this.settled.set(true);
    return this.mesQ.state() === 'end';
  }

  remove(question: QuestionRecord): void {
    this.all.update((questions) => questions.filter((one) => one !== question));
  }

  forget(): void {
    this.mesQ.drop();
    this.all.set([]);
    this.any.set(false);
    this.settled.set(false);
  }

  private view() {
    const { state, query } = this.mesQ;
    return { state, query, more: () => this.mesQ.more() };
  }
}
