import { computed, inject, Service } from '@angular/core';
import { comesBack } from '../core/comes-back';
import { midnight, mondayOf, monthOf, practiceTime, sameDay, slashDate } from '../core/dates';
import { DoctorAccount } from '../core/doctor-account.service';
import type { Fields } from '../core/form';
import { Latest } from '../core/latest';
import { personal } from '../core/personal';
import { type Quiet, Requests } from '../core/requests.service';
import type { AgendaEvent, RdvRecord } from '../records/agenda';
import type { RecordId } from '../records/teleconsult';
import type { CalendarRange } from '../ui/dates/calendar/calendar';
import { AgendaSettings, Generaterdvbydate, latestEventsFirst, pendingEvents, prepareEventData } from './agenda-events';

type Prepared = ReturnType<typeof prepareEventData>;

/** Each appointment once; what comes first wins. */
function once(...lists: readonly AgendaEvent[][]): AgendaEvent[] {
  if (lists.length === 1 && lists[0]) return lists[0];
  const events = new Map<string, AgendaEvent>();
  for (const event of lists.flat()) if (!events.has(event.id_appointment)) events.set(event.id_appointment, event);
  return [...events.values()];
}

/**
 * The practice's appointments, held once for every screen that shows them: calendar, planning list, dashboard, editor and
 * chat read these signals. A load replaces them when its answer is there; until then what is on show stays.
 */
@Service()
export class AgendaWorkerService {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly requests = inject(Requests);
  private readonly latestLoad = new Latest();
  private readonly latestRange = new Latest();
  private readonly newest = personal(() => Promise.resolve(false));

  private readonly settings = computed<AgendaSettings>(
    () => {
      const { duration, no_app_time } = this.doctorAccount.medecinData() ?? {};
      return { ConsultationDur: Number.parseInt(String(duration), 10) || null, allDay: no_app_time === '1' };
    },
    { equal: (a, b) => a.ConsultationDur === b.ConsultationDur && a.allDay === b.allDay },
  );

  /** The answer of the last full load. The doctor's record may come later: the events then follow it. */
  private readonly records = personal<readonly RdvRecord[] | null>(() => null);
  private readonly recent = computed(() => prepareEventData(this.records() ?? [], this.settings()));
  /** What was read of the time before the last full load, by its days. */
  private readonly older = personal<ReadonlyMap<string, Prepared>>(() => new Map());
  private readonly range = personal<CalendarRange | null>(() => null);
  /** How far back the planning list has gone: a full load begins there, so that what is on show is read again. */
  readonly reach = personal<Date | null>(() => null);
  /** The first day of the last full load. */
  readonly since = personal(() => this.now());

  /** The last full load's moment, on the practice's clock: what "expired" and "still to come" are judged by. */
  readonly loadedAt = personal(() => this.now());
  /** The server has answered, if only with an empty agenda. */
  readonly loaded = computed(() => this.records() !== null);
  /** A full load is under way. */
  readonly loading = personal(() => false);
  /** The doctor waits for a full load. The agenda that looks again by itself each minute shows no spinner. */
  readonly awaited = personal(() => false);
  /** A range of the time before is under way. */
  readonly loadingRange = personal(() => false);
  /** The doctor waits for appointments. */
  readonly busy = computed(() => this.awaited() || this.loadingRange());
  /** The last full load brought no appointments. */
  readonly failed = personal(() => false);

  /** From the Monday before this month on, with which its calendar begins, or from further back once the planning list has been there; the latest first, without the deleted ones. */
  readonly EventsDataInit = computed(() => latestEventsFirst(this.recent().events));
  /** The appointments of the last full load by day. */
  readonly eventBydateInit = computed(() => Generaterdvbydate(this.recent().events));
  /** Requests that wait for the doctor's answer and can still take place, the latest first. */
  readonly EventsDataEnCours = computed(() => latestEventsFirst(pendingEvents(this.recent().events, this.loadedAt())));
  /** All that is known, earlier months too: for the calendar, and to find an appointment that a message names. */
  readonly eventSource = computed(() => once(this.recent().events, ...[...this.older().values()].map(({ events }) => events)));
  readonly DeletedRdv = computed(() => once(this.recent().deleted, ...[...this.older().values()].map(({ deleted }) => deleted)));

  constructor() {
    // Colleagues and patients have changed appointments meanwhile. Nobody has asked for this load: if it fails, what is on show stays, and no message comes.
    comesBack().subscribe(() => void ((this.loaded() || this.failed()) && this.getAllEventInit({ quiet: true })));
  }

  /** The appointment that a push, a notification or a chat names. */
  event(id: RecordId): AgendaEvent | undefined {
    return this.eventSource().find(({ id_appointment }) => id_appointment === String(id));
  }

  /** An appointment that was read elsewhere, as the agenda would hold it. */
  eventOf(record: RdvRecord): AgendaEvent | undefined {
    const { events, deleted } = prepareEventData([record], this.settings());
    return events[0] ?? deleted[0];
  }

  /** "Now" where the practice is. */
  now(): Date {
    return practiceTime(this.doctorAccount.medecinData()?.pays_doc).toDate();
  }

  /** The appointment that a push or a notification names, also when it was made since the last load or lies before it. */
  async find(id: string): Promise<AgendaEvent | undefined> {
    if (this.loading()) await this.newest();
    else if (!this.event(id)) await this.getAllEventInit();
    const known = this.event(id);
    if (known) return known;
    const now = await this.one(id, { appointement_id: id }).catch(() => null);
    return now && now.type !== 'Supprimé' ? now : undefined;
  }

  /** An appointment at this moment, whatever was loaded; undefined when the server has none, null when its answer doesn't tell. */
  async look(
    { id_appointment: id, startTime }: Pick<AgendaEvent, 'id_appointment' | 'startTime'>,
    options?: Quiet,
  ): Promise<AgendaEvent | null | undefined> {
    const quiet = { quiet: true } as const;
    // Every server finds an appointment on its day. Not every server finds a moved one by its number, but all tell what is to come.
    return (
      (await this.one(id, this.day(startTime), options))
      ?? (await this.one(id, { appointement_id: id }, quiet))
      ?? this.one(id, { start: slashDate(this.now()) }, quiet)
    );
  }

  /** The appointment of this number among those that are asked for. */
  private async one(id: string, which: Fields, options?: Quiet): Promise<AgendaEvent | null | undefined> {
    const records = await this.ask(which, options);
    const record = records?.find(({ id_appointment }) => String(id_appointment) === id);
    return records && record && this.eventOf(record);
  }

  /** The practice has accepted a request. On a weak network the next load takes long to say so. */
  showConfirmed(id: string): void {
    const confirm = (record: RdvRecord) => (String(record.id_appointment) === id ? { ...record, status: 'Confirmé' as const } : record);
    this.records.update((records) => records && records.map(confirm));
  }

  private readonly day = (date: Date) => ({ start: slashDate(date), end: slashDate(midnight(date, 1)) });

  /** A day's appointments at this moment; null when the server can't be reached. */
  async dayOf(date: Date): Promise<readonly AgendaEvent[] | null> {
    const records = await this.ask(this.day(date), { quiet: true });
    // Some servers count the last day in.
    return records && prepareEventData(records, this.settings()).events.filter(({ startTime }) => sameDay(startTime, date));
  }

  /** Reads everything again: at the start, and after each change. False when that failed. */
  getAllEventInit(options?: Quiet): Promise<boolean> {
    const loaded = this.load(options);
    this.newest.set(loaded);
    return loaded;
  }

  /** Reads everything again after something was saved. If this reading fails nothing is said: it would read as if the saving had. */
  renew(): void {
    void this.getAllEventInit({ quiet: true });
    this.awaited.set(true);
  }

  private async load(options?: Quiet): Promise<boolean> {
    const latest = this.latestLoad.start();
    this.loading.set(true);
    if (!options?.quiet) this.awaited.set(true);
    const since = this.reach() ?? mondayOf(midnight(monthOf(this.now()), -1));
    const records = await this.ask({ start: slashDate(since) }, options).catch(() => null);
    // A newer load is under way: whoever asked for this one waits for that.
    if (!latest()) return this.newest();
    for (const flag of [this.loading, this.awaited]) flag.set(false);
    // Appointments don't vanish all at once: an empty answer about those on show says nothing.
    const says = records && (records.length > 0 || !options?.quiet || !this.records()?.length);
    this.failed.set(!says);
    if (!says) return false;
    this.loadedAt.set(this.now());
    this.since.set(since);
    this.records.set(records);
    // The planning list has gone further back meanwhile: the next load begins there.
    if ((this.reach() ?? since) < since) return true;
    // An earlier month on show is read again too, and stays until then.
    if (this.beforeCache()) void this.getAllEvent(true, options);
    else this.older.set(new Map());
    return true;
  }

  /** The calendar shows other days: those of earlier months are read now. */
  onRangeChanged(range: CalendarRange): void {
    this.range.set(range);
    this.latestRange.drop();
    this.loadingRange.set(false);
    // The first full load reads the days on show too.
    if (this.loaded() && this.beforeCache()) void this.getAllEvent();
  }

  /** Reads the days on show. */
  private async getAllEvent(renew = false, options?: Quiet): Promise<void> {
    const range = this.range();
    if (!range) return;
    const latest = this.latestRange.start();
    this.loadingRange.set(!options?.quiet);
    await this.read(range, latest, renew, options).catch(() => null);
    if (latest()) this.loadingRange.set(false);
  }

  /**
   * Reads days before the last full load and keeps them beside the other older ones (or, to `renew` them, in their place). Null when a quiet
   * request fails, or `wanted` says that nobody waits for them any more.
   */
  async read({ startTime, endTime }: CalendarRange, wanted: () => boolean, renew = false, options?: Quiet): Promise<Prepared | null> {
    const records = await this.ask({ start: slashDate(startTime), end: slashDate(endTime) }, options);
    if (!records || !wanted()) return null;
    const prepared = prepareEventData(records, this.settings());
    this.older.update((older) => new Map([...(renew ? [] : older), [`${slashDate(startTime)} ${slashDate(endTime)}`, prepared]]));
    return prepared;
  }

  /** One appointment, or those from one day up to another, which no longer counts; null when a quiet request fails. */
  private ask(which: Fields, options?: Quiet): Promise<RdvRecord[] | null> {
    const fields = { action: 'get', id: this.doctorAccount.id, ...which };
    return this.requests.list<RdvRecord>('appointments/', fields, { ...options, under: 'appointment' });
  }

  /** The days on show begin before those of a full load. */
  private beforeCache(): boolean {
    const range = this.range();
    return !!range && range.startTime < this.since();
  }
}
