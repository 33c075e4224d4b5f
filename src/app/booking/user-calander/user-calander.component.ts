import { Component, computed, DestroyRef, inject, input, model, OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import type { Dayjs } from 'dayjs';
import { calendarOutline, chevronForward } from 'ionicons/icons';
import { distinctUntilChanged, filter } from 'rxjs';
import { isoDate, longDay, monthDay, practiceTime, readDate, slashIsoDate } from '../../core/dates';
import { recordOf } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Occupied } from '../../core/occupied.service';
import { PopUp } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { Motives } from '../../doctors/motives.service';
import { readSchedule } from '../../doctors/opening-hours';
import { byQueue } from '../../doctors/visit-time';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { CalendarDay } from '../../ui/dates/horizontal-calendar/calendar-day';
import { HorizontalCalendarComponent } from '../../ui/dates/horizontal-calendar/horizontal-calendar.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { BookingDrafts } from '../booking-draft.service';
import { freeSlots, isExcluded } from './free-slots';

/** Spares the server the days that a patient only passes on his way. */
const SETTLE = 300;
/** What the booking of a doctor who receives by queue names as its time. */
const ANY_TIME = '00:00';

/** The free times of a doctor: a day on the strip, then a time, which opens the booking form. */
@Component({
  selector: 'app-user-calander',
  imports: [EmptyStateComponent, HorizontalCalendarComponent, IonButton, IonIcon, LoadFailedComponent],
  templateUrl: './user-calander.component.html',
  styleUrl: './user-calander.component.css',
  host: { '(document:visibilitychange)': 'renew()' },
})
export class UserCalanderComponent implements OnInit {
  private readonly drafts = inject(BookingDrafts);
  private readonly requests = inject(Requests);
  private readonly language = inject(LanguageService);
  private readonly latest = new Latest();
  private readonly motives = inject(Motives);
  private readonly profiles = inject(DoctorProfiles);
  /** The pop-up in which the profile stands, if it does. */
  private readonly popUp = inject(PopUp, { optional: true });

  readonly data = model.required<DoctorDetailsRecord>();
  /** The number 1 starts with video consultations. */
  readonly type = input<unknown>();

  protected readonly texts = texts('doc-rdv');
  protected readonly dir = this.language.direction;
  protected readonly icons = { calendarOutline, chevronForward };

  protected readonly telemed = signal(false);
  /** What the strip is asked to select: each time a new date, so that the same day counts again. */
  protected readonly day = signal<Date | null>(null);
  protected readonly selectedDay = signal<Dayjs | null>(null);
  /** The free times of both sessions, in order. */
  protected readonly slots = signal<string[]>([]);
  /** The next day with free times for a visit: the server knows none for teleconsultations. */
  protected readonly nextDate = signal<Dayjs | null>(null);
  /** `computing` before the day's times are known, `fetching` until the taken ones are. */
  protected readonly state = signal<'computing' | 'fetching' | 'ready' | 'failed'>('computing');

  protected readonly byQueue = computed(() => byQueue(this.data(), this.telemed() ? 1 : 0));
  /** A queue's hours hold no times at which somebody could call. */
  private readonly videoHours = computed(() => this.data().hours_telemed || (byQueue(this.data(), 0) ? null : this.data().hours));
  protected readonly offersVideo = computed(() => this.data().has_telemed === 1 && !!this.videoHours());
  private readonly schedule = computed(() => readSchedule(this.telemed() ? this.videoHours() : this.data().hours));
  protected readonly monthDay = monthDay;
  protected readonly formatedSelected = computed(() => longDay(this.selectedDay()));
  protected readonly ExcluedDate = ({ dayValue }: CalendarDay) => isExcluded(this.schedule(), dayValue, this.now());

  constructor() {
    inject(Occupied).byConsultation();
    inject(DestroyRef).onDestroy(() => this.latest.drop());
    this.drafts.NotifDetect.pipe(
      distinctUntilChanged(),
      // A booking that ended before has been counted with the first day.
      filter((waits) => waits === false && !!this.selectedDay()),
      takeUntilDestroyed(),
    ).subscribe(() => void this.again());
  }

  ngOnInit(): void {
    this.telemed.set(this.type() === 1 && this.offersVideo());
    this.select(this.now());
    void this.motives.ask(this.data().id);
  }

  /** A booking has ended: other times are free now. If it was refused, the doctor may have taken a leave since the record was read. */
  private async again(): Promise<void> {
    this.slots.set([]);
    this.state.set('computing');
    const doctor = await this.profiles.read(this.data().id, { quiet: true }).catch(() => null);
    if (doctor) this.data.set(doctor);
    this.select(this.selectedDay());
  }

  /** Only the latest choice counts: whatever an earlier one still waits for is dropped. */
  protected async setDay({ dayValue: day }: CalendarDay): Promise<void> {
    const current = this.latest.start();
    const { id } = this.data();
    this.selectedDay.set(day);
    this.slots.set([]);
    this.nextDate.set(null);
    this.state.set('computing');
    await new Promise((resolve) => setTimeout(resolve, SETTLE));
    if (!current()) return;

    this.slots.set(this.free(day));
    if (this.slots().length) {
      this.state.set('fetching');
      const taken = await this.profiles.taken(id, isoDate(day)).catch(() => null);
      if (!current()) return;
      if (!taken) return this.state.set('failed');
      this.slots.set(this.free(day, taken));
    }
    this.state.set('ready');
    if (this.slots().length) return;

    const reply = await this.requests.read('doctorDetails/', { action: 'next', id, date: slashIsoDate(day) }).catch(() => null);
    const next = readDate(recordOf<{ next?: string }>(reply)?.next);
    if (current() && next && !next.isSame(day, 'day')) this.nextDate.set(next);
  }

  private now(): Dayjs {
    return practiceTime(this.data().pays_doc);
  }

  private free(day: Dayjs, taken: readonly string[] = []): string[] {
    const { duration: length, holiday: leave } = this.data();
    return freeSlots({ day, now: this.now(), schedule: this.schedule(), length, leave, taken }).flat();
  }

  /** Times run out while the app lies open: it goes on with those that are left, today's once the chosen day is over. */
  protected renew(): void {
    const day = this.selectedDay();
    if (!day || document.hidden) return;
    const [now, free] = [this.now(), this.free(day)];
    if (day.isBefore(now, 'day')) this.select(now);
    else if (this.slots().some((time) => !free.includes(time))) this.select(day);
  }

  /** Selects a day anew and brings it to the middle of the strip. */
  protected select(day: Dayjs | null): void {
    if (day) this.day.set(day.toDate());
  }

  protected setType(telemed: boolean): void {
    this.telemed.set(telemed);
    this.select(this.selectedDay());
  }

  /** The form for a time, or for a day of a doctor who receives by queue. */
  protected async goToInfo(time?: string): Promise<void> {
    const day = this.selectedDay();
    const free = day ? this.free(day) : [];
    if (time ? !free.includes(time) : !free.length) return this.renew();
    const booked = await this.drafts.book({
      date: day?.toDate(),
      type: this.telemed() ? 1 : 0,
      time: time ?? ANY_TIME,
      doctor: this.data(),
    });
    if (booked) await this.popUp?.close();
  }
}
