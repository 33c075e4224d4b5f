import { computed, inject, Service, signal } from '@angular/core';
import dayjs from 'dayjs';
import { Account } from '../../core/account.service';
import { sameDay } from '../../core/dates';
import { underWay } from '../../core/under-way';
import type { AgendaEvent, PatientRecord } from '../../records/agenda';
import type { AgendaMode } from '../../records/bus';
import type { CalendarEntry, CalendarMode } from '../../ui/calendar/calendar';
import { dayKey, daysShown, indexByDay } from '../../ui/calendar/calendar-days';
import { AgendaWorkerService } from '../agenda-worker.service';
import { daysOfPatient } from '../day-filters';

const views: Partial<Record<AgendaMode, CalendarMode>> = { Jour: 'day', Semaines: 'week', Mois: 'month' };

/** What the agenda shows: the calendar in one of its views around one date, or the planning list in its place. */
@Service({ autoProvided: false })
export class AgendaDisplay {
  private readonly account = inject(Account);
  private readonly worker = inject(AgendaWorkerService);
  /** A phone tells twice that its app is back: it is visible, and it has the focus. */
  private readonly reading = underWay();

  readonly mode = signal<CalendarMode>('month');
  /** The one date of the page: the calendar writes each slide back. */
  readonly currentDate = signal(this.worker.now());
  readonly listMode = signal(false);
  /** What is on show, by its name. */
  readonly AgendaSelectedMode = computed((): AgendaMode => (this.listMode() ? 'Planning' : ({ month: 'Mois', week: 'Semaines', day: 'Jour' } as const)[this.mode()]));
  /** The month picker is open. */
  readonly expanded = signal(false);
  /** The doctor has scrolled down. */
  readonly pulse = signal(false);

  /** The planning list's filter at its start. Each value begins the list anew. */
  readonly planning = signal<{ defaultmode: 'Tous' | 'Supprimé' }>({ defaultmode: 'Tous' });
  /** Whose appointments the planning list shows alone. */
  readonly patient = signal<Pick<PatientRecord, 'name' | 'phone'> | null>(null);
  readonly EventsDataFilter = computed(() => {
    const patient = this.patient();
    return patient && daysOfPatient(this.worker.eventBydateInit(), patient);
  });

  private readonly days = computed(() => indexByDay(this.worker.eventSource(), ({ startTime }) => startTime));
  /** What the calendar draws on a day, the earliest first. */
  readonly entriesOn = (day: Date): CalendarEntry<AgendaEvent>[] => (this.days().get(dayKey(day)) ?? [])
    .map((item) => ({ start: item.startTime, end: item.endTime, allDay: item.allDay, item })).sort((a, b) => a.start.getTime() - b.start.getTime());
  /** There are appointments further down than a screen reaches. */
  readonly ShowScroll = computed(() => daysShown(this.mode(), this.currentDate()).some((day) => this.entriesOn(day).some(({ start }) => start.getHours() > 15)));

  /** The view that is on show already comes back to today. */
  setMode(mode: AgendaMode): void {
    const view = views[mode];
    if (mode === 'Planning') this.ModeListShow();
    if (!view) return;
    this.listMode.set(false);
    this.pulse.set(false);
    this.expanded.set(false);
    if (this.mode() === view) this.currentDate.set(this.worker.now());
    this.mode.set(view);
  }

  /** The planning list: of everybody, of one patient, or what was deleted. */
  ModeListShow({ patient = null, defaultmode = 'Tous' }: { patient?: Pick<PatientRecord, 'name' | 'phone'> | null; defaultmode?: 'Tous' | 'Supprimé' } = {}): void {
    this.patient.set(patient);
    this.planning.set({ defaultmode });
    this.pulse.set(false);
    this.listMode.set(true);
  }

  /** The app is on the screen again: a colleague may have booked or changed hours and leaves meanwhile, and the day on show may no longer be today. */
  comeBack(): void {
    const [now, before] = [this.worker.now(), this.worker.loadedAt()];
    if (!this.worker.loaded() || now.getTime() - before.getTime() < 60_000) return;
    if (sameDay(this.currentDate(), before)) this.currentDate.set(now);
    void this.reading.run(() => Promise.all([this.account.load(), this.worker.getAllEventInit()]));
  }

  /** One day's appointments. */
  showDay(day: Date): void {
    this.currentDate.set(day);
    this.mode.set('day');
  }

  /** The month picker: "1" is January, of the year on show. */
  SetMonth(month: number): void {
    this.expanded.set(false);
    this.currentDate.update((date) => new Date(date.getFullYear(), month - 1, 1));
  }

  /** The month picker's next or previous year. */
  swipeleft(type: 'add' | 'sub'): void {
    this.currentDate.update((date) => dayjs(date).add(type === 'add' ? 1 : -1, 'year').toDate());
  }
}
