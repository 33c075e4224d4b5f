import { computed, inject, Service, Signal, signal } from '@angular/core';
import { Fields } from '../../core/form';
import { Latest } from '../../core/latest';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import type { DoctorQuestionRecord } from '../../records/question';
import { PagedList, Pages } from '../../ui/lists/paged-list/paged-list';

export type ListId = 'encours' | 'closed' | 'publish';

/** How many questions each list has; numbers, not texts. */
interface Totals {
  total_pending?: number;
  total_closed?: number;
  total_published?: number;
}

export interface QuestionPages extends Pages {
  readonly rows: Signal<readonly DoctorQuestionRecord[]>;
}

/** Sorts what has come, each question once: what is answered by now doesn't wait any more. */
export function sortQuestions(
  waiting: readonly DoctorQuestionRecord[],
  answered: readonly DoctorQuestionRecord[],
): Record<'encours' | 'closed', DoctorQuestionRecord[]> {
  const held = [...new Map([...waiting, ...answered].map((question) => [question.qkey, question])).values()];
  const replied = ({ replies }: DoctorQuestionRecord) => !!replies?.length;
  return {
    encours: held.filter((one) => one.status === 'In progress' && !replied(one)),
    closed: held.filter((one) => one.status === 'Closed' || (one.status === 'In progress' && replied(one))),
  };
}

/** The signed-in doctor's three lists of questions. */
@Service({ autoProvided: false })
export class DoctorQuestions {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  private readonly latest = new Latest();
  private readonly loads: Record<ListId, PagedList<DoctorQuestionRecord>> = {
    encours: this.pages({ action: 'list', status: 'pending' }),
    closed: this.pages({ action: 'list', status: 'closed' }),
    publish: this.pages({ action: 'listpublish' }),
  };
  private readonly CountTotal = signal<Totals>({});
  private readonly sorted = computed(() => sortQuestions(this.loads.encours.rows(), this.loads.closed.rows()));

  readonly lists: Record<ListId, QuestionPages> = {
    encours: this.shown(
      'encours',
      computed(() => this.sorted().encours),
      'total_pending',
    ),
    closed: this.shown(
      'closed',
      computed(() => this.sorted().closed),
      'total_closed',
    ),
    publish: this.shown(
      'publish',
      computed(() => [...new Map(this.loads.publish.rows().map((one) => [one.id, one])).values()]),
      'total_published',
    ),
  };

  /** A list is asked for when it first comes into view. */
  async open(id: ListId): Promise<void> {
    if (!this.loads[id].query()) await this.loads[id].restart();
  }

  /** Asks anew for the lists that were opened; what they show stays until the answers are there. */
  async refresh(): Promise<void> {
    await Promise.all([this.getCount(), ...Object.values(this.loads).map((list) => list.query() && list.renew())]);
  }

  async getCount(): Promise<void> {
    const current = this.latest.start();
    const [totals] = await this.ask<Totals>({ action: 'total' }).catch(() => []);
    if (totals && current()) this.CountTotal.set(totals);
  }

  private pages(fields: Fields): PagedList<DoctorQuestionRecord> {
    return new PagedList((page) => this.ask({ ...fields, page }));
  }

  private ask<T extends object>(fields: Fields): Promise<T[]> {
    const { id_doctor, id_login } = this.auth.medecin()?.data ?? {};
    return this.requests.list('questions/', { id: id_doctor, id_login, ...fields });
  }

  /** The last page need not be asked for: the totals tell when all is here. */
  private shown(id: ListId, rows: Signal<DoctorQuestionRecord[]>, total: keyof Totals): QuestionPages {
    const { state, query } = this.loads[id];
    return {
      rows,
      query,
      state: computed(() => (state() === 'more' && rows().length === this.CountTotal()[total] ? 'end' : state())),
      more: () => this.loads[id].more(),
    };
  }
}
