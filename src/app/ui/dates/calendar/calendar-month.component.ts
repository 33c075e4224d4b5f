/*
 * Draws the whole weeks around one month as day buttons, a week at a time. `days` joins each date
 * with its entries and closed state, `drawnWeeks` says how many weeks may stand so far, and
 * `drawnDays` cuts the list to that. Taps go to the calendar, closed days included.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, input } from '@angular/core';
import { sameDay } from '../../../core/dates';
import { piecemeal } from '../../lists/piecemeal';
import type { CalendarHost } from './calendar';
import { daysShown } from './calendar-days';

/** A month in whole weeks. */
@Component({
  selector: 'app-calendar-month',
  imports: [NgTemplateOutlet],
  template: `
    @for (day of drawnDays(); track day.date.getTime()) {
      <button
        type="button"
        class="day"
        [class.outside]="day.date.getMonth() !== first().getMonth()"
        [class.closed]="day.disabled"
        [class.busy]="day.entries.length"
        [class.today]="sameDay(day.date, calendar().now())"
        [class.selected]="sameDay(day.date, calendar().currentDate())"
        [attr.aria-disabled]="day.disabled || null"
        [attr.aria-current]="sameDay(day.date, calendar().now()) ? 'date' : null"
        (click)="calendar().tapDay(day.date)"
      >
        <span class="number">{{ day.date.getDate() }}</span>
        @if (day.entries.length) {
          <ng-container [ngTemplateOutlet]="calendar().drawings().monthDay" [ngTemplateOutletContext]="{ $implicit: day }" />
        }
      </button>
    }
  `,
  styleUrl: './calendar-month.component.css',
  host: { '[style.--weeks]': 'weeks()' },
})
export class CalendarMonthComponent<T> {
  readonly calendar = input.required<CalendarHost<T>>();
  readonly first = input.required<Date>();
  /** It is the slide in view. */
  readonly shown = input(false);
  protected readonly sameDay = sameDay;
  protected readonly days = computed(() => {
    const calendar = this.calendar();
    const [disabled, entriesOn] = [calendar.dayDisabled(), calendar.entriesOn()];
    return daysShown('month', this.first()).map((date) => ({ date, entries: entriesOn(date), disabled: disabled(date) }));
  });
  /**
   * Derived from the month alone, so new entries don't change it: 35 days give 5. The host style
   * gets the full number even while few weeks are drawn.
   */
  protected readonly weeks = computed(() => daysShown('month', this.first()).length / 7);
  /**
   * The slide in view draws at once. Its neighbours wait for `ready()`, which in turn needs the
   * `drawn` flag set below.
   */
  private readonly drawnWeeks = piecemeal(() => this.shown() || this.calendar().ready(), this.weeks);
  /**
   * With no week due, `days()` isn't read here, so a waiting slide asks for no entries. Two weeks
   * due give the first 14 days.
   */
  protected readonly drawnDays = computed(() => (this.drawnWeeks() ? this.days().slice(0, this.drawnWeeks() * 7) : []));

  constructor() {
    // Just the slide in view writes the shared flag, or a neighbour still waiting would set it
    // back to false.
    effect(() => this.shown() && this.calendar().drawn.set(this.drawnWeeks() >= this.weeks()));
  }
}
