import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, afterRenderEffect, Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import { clockTime } from '../../../core/dates';
import { windowWidth } from '../../../device/window-width';
import { piecemeal } from '../../lists/piecemeal';
import type { CalendarHost } from './calendar';
import { CalendarColumnComponent } from './calendar-column.component';
import { daysShown } from './calendar-days';
import { grownHours, rowOf, sideBySide, slotHeights, slotTimes } from './hour-grid';

/** So many entries of a day are drawn in one frame. */
const together = 4;
/** So many entries of a day fill a phone's screen. */
const screenful = 18;
/** Narrower than this an entry has no readable name. */
const narrowest = 100;

/** A week or a day: its hours from top to bottom, or its days alone where they have no times. */
@Component({
  selector: 'app-calendar-hours',
  imports: [CalendarColumnComponent, NgTemplateOutlet],
  templateUrl: './calendar-hours.component.html',
  styleUrls: ['./calendar-cells.css', './calendar-hours.component.css'],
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
  protected readonly days = computed(() => {
    const calendar = this.calendar();
    const [disabled, entriesOn] = [calendar.dayDisabled(), calendar.entriesOn()];
    return daysShown(this.week() ? 'week' : 'day', this.first()).map((date) => {
      const entries = entriesOn(date);
      return { date, entries, disabled: disabled(date), inView: { date, entries: entries.slice(0, screenful) } };
    });
  });
  protected readonly hours = computed(
    () => {
      const calendar = this.calendar();
      const entries = calendar.withoutHours() ? [] : this.days().flatMap((day) => day.entries);
      return grownHours({ startHour: calendar.startHour(), endHour: calendar.endHour(), slot: calendar.slot() }, entries);
    },
    { equal: (one, other) => one.startHour === other.startHour && one.endHour === other.endHour && one.slot === other.slot },
  );
  protected readonly times = computed(() => slotTimes(this.first(), this.hours()));
  protected readonly rows = computed(() =>
    slotHeights(this.week() ? this.days() : [], this.hours(), this.calendar().rowsFor())
      .map((rows) => `calc(${rows} * var(--row))`)
      .join(' '),
  );

  private readonly allPlaced = computed(() => {
    const [day] = this.days();
    const room = Math.max(3, Math.floor(windowWidth() / narrowest));
    return this.week() || !day ? [] : sideBySide(day.entries, this.hours().slot, room);
  });
  private readonly total = computed(() => this.days().length + Math.ceil(this.allPlaced().length / together));
  private readonly turn = computed(() => this.shown() || this.calendar().ready());
  private readonly drawn = piecemeal(this.turn, this.total);
  /** So many days show all their entries, the others what is in view: when the entries come, all days may stand already. */
  protected readonly complete = piecemeal(
    () => this.turn() && !this.calendar().busy(),
    () => this.days().length,
  );
  /** A neighbour stays empty until the slide in view can be used. */
  protected readonly begun = computed(() => this.shown() || this.drawn() > 0);
  protected readonly columns = computed(() => this.days().slice(0, this.drawn()));
  protected readonly placed = computed(() => this.allPlaced().slice(0, Math.max(0, this.drawn() - 1) * together));

  /** The slot in which the first entry begins, whatever its day. */
  private readonly firstRow = computed(() => {
    const rows = this.days()
      .flatMap(({ entries }) => entries.slice(0, 1))
      .map((entry) => rowOf(entry, this.hours()));
    return rows.length ? Math.min(...rows) : null;
  });
  private found = false;
  private top = 0;

  constructor() {
    effect(() => this.shown() && this.calendar().drawn.set(this.drawn() >= this.total() && this.complete() >= this.days().length));
    // The first entry is in view before the slide is; later loads leave the place to the reader.
    afterRenderEffect(() => {
      const row = this.begun() ? this.firstRow() : null;
      if (row === null || this.found) return;
      this.found = true;
      const [label, heads] = [this.host.querySelectorAll<HTMLElement>('.time')[row], this.host.querySelector<HTMLElement>('.heads')];
      this.host.scrollTop = (label?.offsetTop ?? 0) - (heads?.offsetHeight ?? 0);
      this.top = this.host.scrollTop;
      this.tell();
    });
    afterRenderEffect(() => this.shown() && this.tell());
    afterNextRender(() => this.host.addEventListener('scroll', () => this.follow(), { passive: true }));
  }

  scrollDown(): void {
    this.host.scrollTo({ top: this.host.scrollHeight, behavior: 'smooth' });
  }

  private tell(): void {
    if (this.shown()) this.calendar().atTop.set(this.top <= 0);
  }

  private follow(): void {
    const moved = this.host.scrollTop - this.top;
    this.top = this.host.scrollTop;
    // At its end the view moves up by itself when it gets room: nobody has scrolled.
    const given = moved < 0 && this.host.scrollTop + this.host.clientHeight >= this.host.scrollHeight - 1;
    if (moved && !given && this.shown()) this.calendar().tellScroll(moved > 0);
    this.tell();
  }
}
