import { Component, computed, effect, input, linkedSignal, model, output, signal, untracked, viewChildren } from '@angular/core';
import { weekdayLetter } from '../../../core/dates';
import type { CalendarEntry, CalendarHost, CalendarMode, CalendarRange, DrawingTemplates } from './calendar';
import { daysShown, periodOf, periodsBetween, rangeShown } from './calendar-days';
import { CalendarHoursComponent } from './calendar-hours.component';
import { CalendarMonthComponent } from './calendar-month.component';
import { SlideTrackDirective } from './slide-track.directive';

/** The slides before the first one on show: nobody swipes back further. */
const before = 600;

/**
 * A calendar of months, weeks or days, one slide each. It knows nothing of what takes place: its host gives the entries and
 * draws them.
 */
@Component({
  selector: 'app-calendar',
  imports: [CalendarHoursComponent, CalendarMonthComponent, SlideTrackDirective],
  templateUrl: './calendar.component.html',
  styleUrls: ['./slide-track.css', './month-lines.css', './calendar.component.css'],
})
export class CalendarComponent<T> implements CalendarHost<T> {
  readonly mode = input.required<CalendarMode>();
  /** The date around which the calendar stands: a slide writes it back. */
  readonly currentDate = model.required<Date>();
  /** A day's entries, the earliest first. Only days near the one on show are asked for. */
  readonly entriesOn = input.required<(day: Date) => readonly CalendarEntry<T>[]>();
  /** The entries are on their way: nothing can be tapped until they are there. */
  readonly busy = input(false);
  readonly drawings = input.required<DrawingTemplates<T>>();
  readonly now = input.required<Date>();
  readonly startHour = input(8);
  readonly endHour = input(21);
  readonly slot = input(30);
  /** Days have no times. */
  readonly withoutHours = input(false);
  readonly dayDisabled = input<(day: Date) => boolean>(() => false);
  readonly slotDisabled = input<(time: Date) => boolean>(() => false);
  readonly rowsFor = input<(entries: number) => number>(() => 1);
  readonly slotName = input<(time: Date) => string>(String);

  /** Other days are on show. */
  readonly rangeChanged = output<CalendarRange>();
  /** A day of the month was tapped, closed or not. */
  readonly daySelected = output<Date>();
  /** A free time was tapped, or a day without any. */
  readonly timeSelected = output<Date>();
  /** The reader scrolls down, or up again. */
  readonly scrolledDown = output<boolean>();
  readonly atTop = signal(true);
  readonly drawn = signal(false);
  readonly ready = computed(() => !this.busy() && this.drawn() && this.awake() === this.place());

  private readonly period = computed(() => periodOf(this.mode(), this.currentDate()), { equal: (a, b) => a.getTime() === b.getTime() });
  /** The period of the slide from which the others are counted; a date far away begins anew. */
  protected readonly origin = linkedSignal<{ mode: CalendarMode; period: Date }, { mode: CalendarMode; period: Date }>({
    source: () => ({ mode: this.mode(), period: this.period() }),
    computation: (now, previous) => {
      const origin = previous?.value;
      return origin?.mode === now.mode && Math.abs(periodsBetween(now.mode, origin.period, now.period)) < before - 1 ? origin : now;
    },
  });
  protected readonly place = computed(() => before + periodsBetween(this.mode(), this.origin().period, this.period()));
  /** The neighbours are there while a finger slides. A slide that stays keeps its date, or it would be drawn anew; a day's place among its hours is none for a week. */
  protected readonly slides = linkedSignal<
    { mode: CalendarMode; place: number; period: Date },
    { name: string; place: number; first: Date; shown: boolean }[]
  >({
    source: () => ({ mode: this.mode(), place: this.place(), period: this.period() }),
    computation: ({ mode, place, period }, previous) =>
      [-1, 0, 1].map((offset) => {
        const first = periodOf(mode, period, offset);
        return {
          name: `${mode} ${first.getTime()}`,
          place: place + offset,
          first: previous?.value.find((one) => one.first.getTime() === first.getTime())?.first ?? first,
          shown: !offset,
        };
      }),
  });
  /** The slide that can be used. One falls asleep and the next wakes up in frames of their own, since the page then looks at all of it again. */
  protected readonly awake = signal<number | null>(before);
  protected readonly weekdays = computed(() => daysShown('week', new Date()).map(weekdayLetter));

  private readonly hourViews = viewChildren(CalendarHoursComponent);

  constructor() {
    effect((onCleanup) => {
      const [place, awake] = [this.place(), this.awake()];
      if (place === awake) return;
      const frame = requestAnimationFrame(() => this.awake.set(awake === null ? place : null));
      onCleanup(() => cancelAnimationFrame(frame));
    });
    effect(() => {
      const range = rangeShown(this.mode(), this.period());
      untracked(() => this.rangeChanged.emit(range));
    });
  }

  /** Slides to the next month, week or day, or back. */
  slide(by: 1 | -1): void {
    this.moved(this.place() + by);
  }

  scrollDown(): void {
    this.hourViews()
      .find((view) => view.shown())
      ?.scrollDown();
  }

  /** Another slide is the one in view: its date is today, or its first day. */
  protected moved(place: number): void {
    const first = periodOf(this.mode(), this.origin().period, place - before);
    const now = this.now();
    this.currentDate.set(periodsBetween(this.mode(), first, now) ? first : now);
  }

  tellScroll(down: boolean): void {
    this.scrolledDown.emit(down);
  }

  tapDay(day: Date): void {
    this.daySelected.emit(day);
  }

  tapTime(time: Date): void {
    this.timeSelected.emit(time);
  }
}
