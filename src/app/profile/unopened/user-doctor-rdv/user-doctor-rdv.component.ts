/*
 * Turns a doctor's record and opening hours into a day and a time, and hands both to the booking
 * drafts. A tap on the grid goes through pick to setDay, which stores the day and switches the
 * view; the free times then follow from the stored day by themselves. The grid, the limits and the
 * times are all derived from signals, so a new record or new hours need no refresh by hand.
 */
import { Component, computed, ElementRef, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import type { Dayjs } from 'dayjs';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { BookingDrafts } from '../../../booking/booking-draft.service';
import { practiceTime } from '../../../core/dates';
import { LanguageService, texts } from '../../../core/language.service';
import { PopUp } from '../../../core/pop-ups.service';
import type { OpeningHoursRow } from '../../../doctors/opening-hours/opening-hours-row';
import type { DoctorDetailsRecord } from '../../../records/doctor-details';
import { CalendarDay } from '../../../ui/dates/horizontal-calendar/calendar-day';
import { HorizontalCalendarComponent } from '../../../ui/dates/horizontal-calendar/horizontal-calendar.component';
import { sideways } from '../../../ui/dates/sideways';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { rowOf, timesOf } from './month-times';

/** Chooses a day on a month's grid and a half hour of the practice's hours, taken or not. */
@Component({
  selector: 'app-user-doctor-rdv',
  imports: [HorizontalCalendarComponent, IonButton, IonContent, IonIcon],
  templateUrl: './user-doctor-rdv.component.html',
  styleUrl: './user-doctor-rdv.component.css',
})
export class UserDoctorRdvComponent {
  private readonly popUp = inject(PopUp);
  private readonly drafts = inject(BookingDrafts);
  private readonly month = viewChild.required<ElementRef<HTMLElement>>('month');

  readonly data = input.required<DoctorDetailsRecord>();
  readonly hours = input<OpeningHoursRow[]>([]);
  readonly type = input<number>();

  protected readonly texts = texts('doc-rdv');
  protected readonly dir = inject(LanguageService).direction;
  protected readonly icons = { chevronBack, chevronForward };

  /**
   * Being computed, it keeps one moment for the whole grid until the record changes, and the clock
   * is read in the time of the doctor's country.
   */
  private readonly now = computed(() => practiceTime(this.data().pays_doc));
  /** The first day of the month on show. */
  protected readonly shown = linkedSignal(() => this.now().startOf('month'));
  /**
   * Sunday to Saturday of the week that holds the 1st. If the 1st is a Wednesday, day(0) lies
   * three days earlier, in the month before.
   */
  protected readonly days = computed(() => Array.from({ length: 7 }, (_, day) => this.shown().day(day)));
  /**
   * Offsets start at 0, so a month of 30 days runs from the 1st plus 0 to the 1st plus 29.
   */
  protected readonly dates = computed(() => Array.from({ length: this.shown().daysInMonth() }, (_, day) => this.shown().add(day, 'day')));
  /**
   * timesOf gives its times in groups; one group that isn't empty is enough.
   */
  protected readonly today = computed(() => timesOf(this.hours(), this.now(), this.now()).some((times) => times.length));

  /** True: the strip around the chosen day stands in the place of the grid. */
  protected readonly mode = signal(false);
  protected readonly SetselectDay = signal<Date | null>(null);
  protected readonly RDVdate = signal<Dayjs | null>(null);
  protected readonly times = computed(() => {
    const day = this.RDVdate();
    // Calls practiceTime again instead of using the kept now, so a day picked later is measured
    // against the clock of that moment. Before any day is picked the list is empty.
    return day ? timesOf(this.hours(), day, practiceTime(this.data().pays_doc)).flat() : [];
  });
  /**
   * An arrow function, so that it keeps its this when it is handed on as a value.
   */
  protected readonly ExcluedDate = ({ dayValue }: CalendarDay) => this.closed(dayValue) || dayValue.isBefore(this.now(), 'day');

  constructor() {
    // A negative velocityX brings the next month; zero or a positive one goes back, as far as SubM
    // allows.
    sideways(this.month, { onEnd: ({ velocityX }) => (velocityX < 0 ? this.addM() : this.SubM()) });
  }

  protected closed(day: Dayjs): boolean {
    // Only a seance of exactly 0 closes a day. Where rowOf finds no row, the comparison is
    // undefined === 0, and the day isn't closed by this rule.
    return rowOf(this.hours(), day)?.seance === 0;
  }

  /** Closed, over, or today with no time left. */
  protected disabled(day: Dayjs): boolean {
    return this.closed(day) || day.isBefore(this.now(), 'day') || (day.isSame(this.now(), 'day') && !this.today());
  }

  protected selected(day: Dayjs): boolean {
    return !!this.SetselectDay() && day.isSame(this.SetselectDay(), 'day');
  }

  protected addM(): void {
    // A write to this linkedSignal holds until now changes; then shown returns to the first of the
    // current month.
    this.shown.update((month) => month.add(1, 'month'));
  }

  protected SubM(): void {
    // Compared by month: if it is June now, July goes back to June, and June stays where it is.
    if (this.shown().isAfter(this.now(), 'month')) this.shown.update((month) => month.subtract(1, 'month'));
  }

  protected pick(day: Dayjs): void {
    if (this.disabled(day)) return;
    this.SetselectDay.set(day.toDate());
    this.setDay(day);
  }

  protected setDay(day: Dayjs): void {
    this.RDVdate.set(day);
    this.mode.set(true);
  }

  protected async goToInfo(time: string): Promise<void> {
    // A falsy answer from book leaves the pop-up open, with the chosen day still in place.
    if (await this.drafts.book({ date: this.RDVdate()?.toDate(), time, doctor: this.data(), type: this.type() })) await this.popUp.close();
  }
}
