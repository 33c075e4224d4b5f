import { computed, linkedSignal, Signal, signal } from '@angular/core';
import { Latest } from '../../../core/latest';

/** What `app-paged-list` shows. */
export interface Pages {
  readonly rows: Signal<readonly unknown[]>;
  /** `more`: another page may follow; `end`: none does. */
  readonly state: Signal<'loading' | 'failed' | 'more' | 'end'>;
  /** Another value for each new query. */
  readonly query: Signal<unknown>;
  more(): void | Promise<void>;
}

interface Rules<T> {
  /** For a server that fills its pages: a shorter one is the last. Otherwise an empty one is. */
  pageSize?: number;
  /** Rows that don't pass are left out. */
  keep?: (row: T) => boolean;
}

/** A list that the server sends in pages. What belongs to an earlier query never enters it. */
export class PagedList<T> implements Pages {
  private readonly latest = new Latest();
  private page = 0;
  private lastPage = '';
  readonly rows = signal<readonly T[]>([]);
  readonly state = signal<'loading' | 'failed' | 'more' | 'end'>('loading');
  readonly query = signal<unknown>(null);

  /**
   * `load` asks for a page, counted from 0, and throws when it fails; `current` tells it whether its answer still counts.
   * Null stands for a row that can't be shown: a page of such rows is not the last.
   */
  constructor(
    private readonly load: (page: number, current: () => boolean) => Promise<readonly (T | null)[]>,
    private readonly rules: Rules<T> = {},
  ) {}

  /** Shows a new query from its first page. */
  restart(): Promise<void> {
    this.rows.set([]);
    this.query.set({});
    return this.refresh();
  }

  /** Asks for the same query anew; its rows stay until the answer is there. */
  refresh(): Promise<void> {
    this.page = 0;
    return this.ask();
  }

  /** Asks anew for all pages that are here: whoever has scrolled far down stays there, also when that fails. */
  renew(): Promise<void> {
    return this.ask(0, Math.max(this.page - 1, 0));
  }

  /** Asks for the next page, or again for the one that failed. `app-paged-list` does so by itself. */
  async more(): Promise<void> {
    if (this.state() === 'more' || this.state() === 'failed') await this.ask();
  }

  /** The screen was left: what is still on its way counts no more. `restart` begins again. */
  drop(): void {
    this.latest.drop();
  }

  /** Asks for the next page, or for all from one up to another: their rows come together. */
  private async ask(first = this.page, upTo = first): Promise<void> {
    const current = this.latest.start();
    const { keep = () => true, pageSize = 1 } = this.rules;
    const rows: T[] = [];
    let [page, ended] = [first, false];
    this.state.set('loading');
    for (; page <= upTo && !ended; page++) {
      const answer = await this.load(page, current).catch(() => null);
      if (!current()) return;
      if (!answer) return this.state.set('failed');
      // Some answers are the same for every page.
      const text = JSON.stringify(answer);
      const again = page > 0 && text === this.lastPage;
      this.lastPage = text;
      if (!again) rows.push(...(answer.filter((row) => row !== null && keep(row)) as T[]));
      ended = again || answer.length < pageSize;
    }
    this.page = page;
    this.rows.update((before) => [...(first === 0 ? [] : before), ...rows]);
    this.state.set(ended ? 'end' : 'more');
  }
}

/** A long list that is here already, drawn a part at a time. */
export class DrawnList<T> implements Pages {
  private readonly drawn;
  readonly rows;
  readonly state;

  /** `query` is what the list answers: another one is shown from its first row. */
  constructor(
    all: Signal<readonly T[]>,
    readonly query: Signal<unknown>,
    private readonly step = 50,
  ) {
    this.drawn = linkedSignal({ source: query, computation: () => step });
    this.rows = computed(() => all().slice(0, this.drawn()));
    this.state = computed(() => (all().length > this.drawn() ? ('more' as const) : ('end' as const)));
  }

  more(): void {
    this.drawn.update((rows) => rows + this.step);
  }
}
