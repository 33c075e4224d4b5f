import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, afterRenderEffect, Component, computed, ElementRef, inject, input } from '@angular/core';
import { clockTime } from '../../core/dates';
import type { CalendarHost } from './calendar';
import { daysShown, sameDay } from './calendar-days';
import { columnPieces, placeOf, rowOf, sideBySide, slotTimes } from './hour-grid';

/** A week or a day: its hours from top to bottom, or its days alone where they have no times. */
@Component({
  selector: 'app-calendar-hours',
  imports: [NgTemplateOutlet],
  templateUrl: './calendar-hours.component.html',
  styleUrl: './calendar-hours.component.css',
  host: { '[class.week]': 'week()' },
})
export class CalendarHoursComponent<T> {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly calendar = input.required<CalendarHost<T>>();
  readonly first = input.required<Date>();
  readonly week = input(false);
  /** It is the slide in view. */
  readonly shown = input(false);

  protected readonly clockTime = clockTime;
  protected readonly sameDay = sameDay;
  protected readonly days = computed(() => {
    const calendar = this.calendar();
    const disabled = calendar.dayDisabled();
    return daysShown(this.week() ? 'week' : 'day', this.first()).map((date) => ({ date, entries: calendar.entriesOn(date), disabled: disabled(date) }));
  });
  private readonly hours = computed(() => {
    const calendar = this.calendar();
    return { startHour: calendar.startHour(), endHour: calendar.endHour(), slot: calendar.slot() };
  });
  protected readonly times = computed(() => slotTimes(this.first(), this.hours()));
  protected readonly columns = computed(() => {
    const disabled = this.calendar().slotDisabled();
    // In the day view free slots lie below the entries, which stand at their own times.
    return this.days().map(({ date, entries }) => columnPieces(date, this.week() ? entries : [], this.hours(), disabled));
  });
  protected readonly placed = computed(() => {
    const [day] = this.days();
    return this.week() || !day ? [] : sideBySide(day.entries, this.hours().slot).map((one) => ({ ...one, ...placeOf(one.entry, this.hours()) }));
  });

  /** The slot in which the first entry begins, whatever its day. */
  private readonly firstRow = computed(() => {
    const rows = this.days().flatMap(({ entries }) => entries.slice(0, 1)).map((entry) => rowOf(entry, this.hours()));
    return rows.length ? Math.min(...rows) : null;
  });
  private found = false;
  private top = 0;

  constructor() {
    // The first entry is in view before the slide is; later loads leave the place to the reader.
    afterRenderEffect(() => {
      const row = this.firstRow();
      if (row === null || this.found) return;
      this.found = true;
      const [label, heads] = [this.host.querySelectorAll<HTMLElement>('.time')[row], this.host.querySelector<HTMLElement>('.heads')];
      this.host.scrollTop = this.top = Math.max(0, (label?.offsetTop ?? 0) - (heads?.offsetHeight ?? 0));
      this.tell();
    });
    afterRenderEffect(() => this.shown() && this.tell());
    afterNextRender(() => this.host.addEventListener('scroll', () => this.follow(), { passive: true }));
  }

  scrollDown(): void {
    this.host.scrollTo({ top: this.host.scrollHeight, behavior: 'smooth' });
  }

  private tell(): void {
    if (this.shown()) this.calendar().atTop.set(this.host.scrollTop <= 0);
  }

  private follow(): void {
    const moved = this.host.scrollTop - this.top;
    this.top = this.host.scrollTop;
    if (moved && this.shown()) this.calendar().tellScroll(moved > 0);
    this.tell();
  }
}
