import { computed, DestroyRef, inject, linkedSignal, Signal, signal } from '@angular/core';
import { midnight, monthOf, readDate } from '../../core/dates';
import type { AgendaDay, AgendaEvent } from '../../records/agenda';
import type { Pages } from '../../ui/lists/paged-list/paged-list';
import { Generaterdvbydate } from '../agenda-events';
import { AgendaWorkerService } from '../agenda-worker.service';
import { filterDays, searchDays } from '../day-filters';

const defaultPageSize = 10;
const step = 5;
/** With more days than this drawn, those far above give way. */
const most = 25;

/** How far the list has read back itself, behind the loaded days. */
interface Older {
  /** Everything from here on is known; null: from the oldest day on. */
  since: Date | null;
  state: 'loading' | 'failed' | 'more' | 'end';
}

/**
 * What the planning list shows: the loaded days, or those that a filter, a search or a chosen patient leaves of them, of which a
 * window is drawn. When all are drawn it reads older ones, two weeks at a time. Whatever is read again keeps the window.
 * Created in the component's injection context.
 */
export class PlanningDays implements Pages {
  private readonly life = inject(DestroyRef);
  private readonly worker = inject(AgendaWorkerService);

  /** The option of the filter, and the text of the search. */
  readonly option;
  readonly txt = signal('');
  private readonly older = signal<Older>({ since: null, state: 'more' });
  private readonly eventBydate;
  readonly state;
  readonly rows: Signal<readonly AgendaDay[]>;
  private readonly drawn;

  /** `found` are one patient's days in place of everybody's; `leave` ends that, and `firstInView` counts the drawn days above the screen. */
  constructor(
    loaded: Signal<readonly AgendaDay[]>,
    private readonly found: Signal<readonly AgendaDay[] | null>,
    defaultmode: Signal<string>,
    private readonly leave: () => void,
    private readonly firstInView: () => number,
  ) {
    this.option = linkedSignal(defaultmode);
    this.eventBydate = computed(() => {
      const reach = this.worker.reach();
      return reach ? Generaterdvbydate(this.worker.eventSource().filter(({ startTime }) => startTime >= reach)) : loaded();
    });
    this.drawn = linkedSignal({ source: this.query, computation: () => ({ from: 0, to: defaultPageSize }) });
    this.rows = computed(() => this.inForce().slice(this.drawn().from, this.drawn().to));
    this.state = computed(() => {
      if (this.drawn().to < this.inForce().length) return 'more';
      return this.filtered() ? 'end' : this.older().state;
    });
    this.life.onDestroy(() => this.worker.reach.set(null));
  }

  readonly query = computed(() => `${this.option()} ${this.txt()} ${!!this.found()}`);
  /** Some of the loaded days, or of their appointments, are left out. */
  readonly filtered = computed(() => this.option() !== 'Tous' || !!this.txt() || !!this.found());
  /** The first day is no longer drawn. */
  readonly cut = computed(() => this.drawn().from > 0);

  private readonly inForce = computed(() => {
    const [option, txt] = [this.option(), this.txt()];
    const days = this.found() ?? (option === 'Supprimé' ? Generaterdvbydate(this.worker.DeletedRdv()) : this.eventBydate());
    const kept = option === 'Tous' || option === 'Supprimé' ? days : filterDays(days, option);
    return txt ? searchDays(kept, txt) : kept;
  });

  /** Of these events, those that filter, search and patient leave. */
  among(events: readonly AgendaEvent[]): readonly AgendaEvent[] {
    if (!this.filtered()) return events;
    const left = new Set(this.inForce().flatMap(({ event }) => event));
    return events.filter((event) => left.has(event));
  }

  onChange(value: string, mode: 'select' | 'search'): void {
    // Another filter or search ends the search for one patient.
    this.leave();
    (mode === 'select' ? this.option : this.txt).set(value.trim());
  }

  /** Leaves filter, search and patient. */
  all(): void {
    this.leave();
    this.option.set('Tous');
    this.txt.set('');
  }

  /** Draws the first days again. */
  restart(): void {
    this.drawn.set({ from: 0, to: defaultPageSize });
  }

  more(): void {
    const { from, to } = this.drawn();
    const { length } = this.inForce();
    if (to < length) {
      // What is in view stays, and with it the place on the screen.
      const cut = to - from > most ? Math.min(to - step, from + this.firstInView()) : from;
      this.drawn.set({ from: cut, to: Math.min(length, to + step) });
    } else if (!this.filtered() && ['more', 'failed'].includes(this.older().state)) void this.getHisEvent();
  }

  private oldestDay(): Date {
    return readDate(this.eventBydate().at(-1)?.day)?.toDate() ?? monthOf(this.worker.now());
  }

  /** The two weeks before the oldest day. Without any appointment in them, the list has come to its end. */
  private async getHisEvent(): Promise<void> {
    const { since } = this.older();
    const endTime = since ?? this.oldestDay();
    const startTime = midnight(endTime, -14);
    this.older.set({ since, state: 'loading' });
    const answer = await this.worker.read({ startTime, endTime }, () => !this.life.destroyed).catch(() => null);
    if (this.life.destroyed) return;
    if (!answer) return this.older.set({ since, state: 'failed' });
    this.worker.reach.set(startTime);
    const some = [...answer.events, ...answer.deleted].some(({ startTime: time }) => time >= startTime && time < endTime);
    // Two weeks that have brought no older day are never asked for again.
    this.older.set({ since: this.oldestDay() < endTime ? null : startTime, state: some ? 'more' : 'end' });
  }
}
