/*
 * Shows a run of consecutive days that all derive from one signal, the first day rendered. A day
 * given from outside sets that signal and the selection together, while a pan shifts only the
 * first day and leaves the selection alone. Taps pass the exclusion rule before they select; days
 * given from outside do not. Pans arrive through sideways, are cut into steps and end in next or
 * prev, which stop at the limits.
 */
import { Component, computed, effect, ElementRef, input, OnInit, output, signal, untracked, viewChild } from '@angular/core';
import dayjs from 'dayjs';
import { verifArabicLang } from '../../../core/letters';
import { sideways } from '../sideways';
import { CalendarDay, compareCalendarDays, DayInput, generateCalendarDay, generateCalendarWeekly } from './calendar-day';

/** Seven days in a row, moved by a horizontal pan. It knows nothing of doctors: the host says which days are excluded. */
@Component({
  selector: 'app-horizontal-calendar',
  templateUrl: './horizontal-calendar.component.html',
  styleUrl: './horizontal-calendar.component.css',
})
export class HorizontalCalendarComponent implements OnInit {
  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');

  /** Selects a day, excluded or not, and brings it to the middle. To select a day again, give it in a new object. */
  readonly SetselectDay = input<DayInput | null | ''>();
  /**
   * Replaces the built-in rule altogether: with it, weekends and minDate no longer exclude a day.
   */
  readonly daysToExclude = input<(day: CalendarDay) => boolean>();
  readonly direction = input<string>();
  readonly dayCount = input(7);
  readonly minDate = input<Date>();
  readonly maxDate = input<Date>();
  /**
   * Multiplies the distance needed for one move, so 2 asks for a pan twice as long.
   */
  readonly scrollSensivity = input(1);
  readonly firstDayAutoSelected = input(false);
  readonly displayMode = input<'daily' | 'weekly'>('daily');

  readonly daySelected = output<CalendarDay>();
  readonly nextDayClicked = output();
  readonly prevDayClicked = output();
  /** The month's title was tapped. */
  readonly mode = output<boolean>();

  private readonly initialDateInternal = new Date();
  /**
   * Null until a day is given or the weekly mode sets one; until then no days are rendered and the
   * title is empty.
   */
  private readonly firstDayRendered = signal<CalendarDay | null>(null);
  private readonly currentSelectedDay = signal<CalendarDay | null>(null);
  /** The pixels of the present pan that have become moves. */
  private panExludedDelta = 0;

  protected readonly renderDays = computed(() => {
    const first = this.firstDayRendered();
    return first ? Array.from({ length: this.dayCount() }, (_, offset) => generateCalendarDay(first, offset)) : [];
  });
  protected readonly monthSelected = computed(() => this.firstDayRendered()?.dayValue.format('MMMM YYYY') ?? '');
  protected readonly arabicTitle = computed(() => verifArabicLang(this.monthSelected()));

  constructor() {
    effect(() => {
      const value = this.SetselectDay();
      // Selecting emits to the host at once; signals read by its handler must not become triggers
      // of this effect.
      untracked(() => this.show(value));
    });
    // Has to be called during construction because it injects; the row itself is read only after
    // rendering.
    sideways(this.row, { onMove: ({ deltaX }) => this.swipeMove(deltaX), onEnd: () => this.swipeEnd() });
  }

  ngOnInit(): void {
    if (this.displayMode() === 'weekly') this.firstDayRendered.set(generateCalendarDay(dayjs(this.initialDateInternal).startOf('week')));
    if (this.firstDayAutoSelected()) this.selectDay(generateCalendarDay(this.initialDateInternal));
  }

  private show(value: DayInput | null | undefined): void {
    if (value == null || value === '') return;
    const day = generateCalendarDay(value);
    if (!day.dayValue.isValid()) return;
    // Three days earlier puts the given day fourth, the middle of the default seven.
    this.firstDayRendered.set(generateCalendarDay(day, -3));
    this.selectDay(day);
  }

  protected selectDay(day: CalendarDay): void {
    this.currentSelectedDay.set(day);
    this.daySelected.emit(day);
  }

  protected tap(day: CalendarDay): void {
    if (!this.excluded(day)) this.selectDay(day);
  }

  /**
   * Compares by calendar day, since each move generates new day objects.
   */
  protected selected(day: CalendarDay): boolean {
    const selected = this.currentSelectedDay();
    return !!selected && compareCalendarDays(selected, day);
  }

  protected excluded(day: CalendarDay): boolean {
    const rule = this.daysToExclude();
    if (rule) return rule(day);
    // Compares exact moments, clock time included: without a minDate, today is excluded once its
    // time of day has passed.
    return [0, 6].includes(day.date.getDay()) || day.date < (this.minDate() ?? new Date());
  }

  protected next(): void {
    const last = this.renderDays().at(-1);
    const limit = this.maxDate();
    // Judged by the last day shown: with 1 to 7 in view and a maxDate on the 7th, the strip stays.
    if (last && (!limit || last.dayValue.isBefore(limit, 'day'))) this.move(1);
  }

  protected prev(): void {
    const first = this.firstDayRendered();
    const limit = this.minDate();
    if (first && (!limit || first.dayValue.isAfter(limit, 'day'))) this.move(-1);
  }

  private move(by: 1 | -1): void {
    const generate = this.displayMode() === 'weekly' ? generateCalendarWeekly : generateCalendarDay;
    this.firstDayRendered.update((first) => first && generate(first, by));
    (by > 0 ? this.nextDayClicked : this.prevDayClicked).emit();
  }

  /** A pan to the right brings earlier days, in Arabic too; one event makes one move at most. */
  protected swipeMove(distance: number): void {
    // An element without a width counts as 375 pixels wide; seven days then give a step of about
    // 42.86.
    const step = (((this.row().nativeElement.offsetWidth || 375) - 75) / this.dayCount()) * this.scrollSensivity();
    const rest = distance - this.panExludedDelta;
    if (Math.abs(rest) <= step) return;
    // Takes off one step only, so the remainder counts towards the next move: after 60 pixels
    // about 17 are left over. The step is used up even where a limit stops the move.
    this.panExludedDelta += Math.sign(rest) * step;
    if (rest > 0) this.prev();
    else this.next();
  }

  protected swipeEnd(): void {
    this.panExludedDelta = 0;
  }
}
