import { computed, inject, Service, signal } from '@angular/core';
import dayjs from 'dayjs';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { daysOfPatient } from '../../appointments/day-filters';
import { sameDay } from '../../core/dates';
import { DoctorAccount } from '../../core/doctor-account.service';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import type { AgendaEvent, AgendaMode, PatientRecord } from '../../records/agenda';
import type { CalendarEntry, CalendarMode } from '../../ui/dates/calendar/calendar';
import { dayKey, daysShown, indexByDay } from '../../ui/dates/calendar/calendar-days';

/** Whose appointments the planning list shows, and which. */
interface Wanted {
  patient?: Pick<PatientRecord, 'name' | 'phone'>;
  defaultmode?: 'Tous' | 'Supprimé';
}

const views: Readonly<Record<AgendaMode, CalendarMode | null>> = { Jour: 'day', Semaines: 'week', Mois: 'month', Planning: null };

/** The month until the doctor has chosen a view. An older release may have stored another word. */
const ownView = (kept: AgendaMode | null): AgendaMode => (kept && kept in views ? kept : 'Mois');

/** What the agenda shows: the calendar in one of its views around one date, or the planning list in its place. */
@Service()
export class AgendaDisplay {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly device = inject(DeviceStore);
  private readonly worker = inject(AgendaWorkerService);
  /** A phone tells twice that its app is back: it is visible, and it has the focus. */
  private readonly reading = underWay();

  /** Something has been chosen to be shown: nothing is drawn before. */
  readonly chosen = signal(false);
  readonly mode = signal<CalendarMode>('month');
  /** The one date of the page: the calendar writes each slide back. */
  readonly currentDate = signal(this.worker.now());
  private today = this.worker.now();
  readonly listMode = signal(false);
  /** What lies under a list that was opened for one look. */
  private readonly under = signal<AgendaMode | null>(null);
  /** What is on show, by its name. */
  readonly AgendaSelectedMode = computed((): AgendaMode =>
    this.listMode() ? 'Planning' : ({ month: 'Mois', week: 'Semaines', day: 'Jour' } as const)[this.mode()],
  );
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

  private readonly days = computed(() => ({
    events: indexByDay(this.worker.eventSource(), ({ startTime }) => startTime),
    entries: new Map<number, CalendarEntry<AgendaEvent>[]>(),
  }));
  /** What the calendar draws on a day, the earliest first: put in order when the day is asked for. */
  readonly entriesOn = (day: Date): CalendarEntry<AgendaEvent>[] => {
    const [{ events, entries }, key] = [this.days(), dayKey(day)];
    const made =
      entries.get(key)
      ?? (events.get(key) ?? [])
        .map((item) => ({ id: item.id_appointment, start: item.startTime, end: item.endTime, allDay: item.allDay, item }))
        .sort((a, b) => a.start.getTime() - b.start.getTime());
    entries.set(key, made);
    return made;
  };
  /** There are appointments further down than a screen reaches. */
  readonly ShowScroll = computed(() =>
    daysShown(this.mode(), this.currentDate()).some((day) => this.entriesOn(day).some(({ start }) => start.getHours() > 15)),
  );

  /** The doctor's own view: read before there is a page, so that its first drawing shows it. */
  private readonly kept = this.device.live('AgendaSelectedMode');
  /** How many agenda pages there are: for a moment, the one that goes stands beside the one that comes. */
  private pages = 0;

  /** A new agenda page shows the doctor's own view, unless a message or a search has already chosen what to show. */
  async begin(): Promise<void> {
    this.pages++;
    const kept = this.kept();
    const own = kept === undefined ? await this.ownMode() : ownView(kept);
    if (this.chosen()) return;
    this.today = this.worker.now();
    this.currentDate.set(this.today);
    this.setMode(own);
  }

  /** An agenda page has gone: the next one begins anew. */
  end(): void {
    if (--this.pages) return;
    for (const flag of [this.chosen, this.listMode, this.expanded, this.pulse]) flag.set(false);
    this.mode.set('month');
  }

  /** The view that the doctor has chosen as his own. */
  ownMode(): Promise<AgendaMode> {
    return this.device.update('AgendaSelectedMode', ownView);
  }

  /** Shows a view. The one on show already comes back to today. */
  setMode(mode: AgendaMode): void {
    const view = views[mode];
    if (view) return this.showCalendar(view, this.mode() === view ? this.worker.now() : this.currentDate());
    this.under.set(null);
    this.ModeListShow();
  }

  /** One day's appointments, whatever was on show. */
  showDay(day: Date): void {
    this.showCalendar('day', day);
  }

  private showCalendar(mode: CalendarMode, date: Date): void {
    this.chosen.set(true);
    this.under.set(null);
    for (const flag of [this.listMode, this.pulse, this.expanded]) flag.set(false);
    this.currentDate.set(date);
    this.mode.set(mode);
  }

  /** A look at the planning list, from which the back key leads to what was on show. */
  lookUp(wanted?: Wanted): void {
    this.under.update((mode) => mode ?? this.AgendaSelectedMode());
    this.ModeListShow(wanted);
  }

  back(): void {
    if (this.expanded()) return this.expanded.set(false);
    const mode = this.under();
    this.under.set(null);
    if (mode === 'Planning') this.ModeListShow();
    else if (mode) for (const flag of [this.listMode, this.pulse]) flag.set(false);
  }

  /** The planning list: of everybody, of one patient, or what was deleted. */
  private ModeListShow({ patient, defaultmode = 'Tous' }: Wanted = {}): void {
    this.chosen.set(true);
    this.patient.set(patient ?? null);
    this.planning.set({ defaultmode });
    for (const flag of [this.pulse, this.expanded]) flag.set(false);
    this.listMode.set(true);
  }

  /** Time has passed: a colleague may have booked or changed hours and leaves meanwhile, and the day on show may no longer be today. */
  comeBack(): void {
    const now = this.worker.now();
    if (!sameDay(now, this.today)) {
      if (sameDay(this.currentDate(), this.today)) this.currentDate.set(now);
      this.today = now;
    }
    if (!this.worker.loaded() || now.getTime() - this.worker.loadedAt().getTime() < 30_000) return;
    // As soon as the app is visible, the appointments are on their way already.
    void this.reading.run(() =>
      Promise.all([this.doctorAccount.load({ quiet: true }), this.worker.loading() || this.worker.getAllEventInit({ quiet: true })]),
    );
  }

  /** The month picker: "1" is January, of the year on show. */
  SetMonth(month: number): void {
    this.expanded.set(false);
    this.currentDate.update((date) => new Date(date.getFullYear(), month - 1, 1));
  }

  /** The month picker's next or previous year. */
  swipeleft(type: 'add' | 'sub'): void {
    this.currentDate.update((date) =>
      dayjs(date)
        .add(type === 'add' ? 1 : -1, 'year')
        .toDate(),
    );
  }
}
