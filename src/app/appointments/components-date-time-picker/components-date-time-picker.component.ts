import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  model,
  output,
  viewChild,
} from '@angular/core';
import { chevronBack, chevronForward, chevronUp } from 'ionicons/icons';
import { sideways } from '../../ui/dates/sideways';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { calendarView } from './calendar-views';
import { MinuteModelProvider } from './minute-view';
import { Cell, ModelProvider, Move, ViewModel, ViewName, viewNames } from './view-model';

/** A cell that was chosen, in whatever view. */
export interface Activated {
  viewName: ViewName;
  date: Date;
}

const keys: Readonly<Record<string, Move>> = {
  ArrowUp: 'goUp',
  ArrowDown: 'goDown',
  ArrowLeft: 'goLeft',
  ArrowRight: 'goRight',
  PageUp: 'pageUp',
  PageDown: 'pageDown',
  Home: 'goHome',
  End: 'goEnd',
};

const coarser = (view: ViewName, steps = 1): ViewName => viewNames[viewNames.indexOf(view) + steps] ?? view;

/** A calendar in which a year leads to its months, a month to its days, a day to its hours and an hour to its times. */
@Component({
  selector: 'app-components-date-time-picker',
  imports: [IonIcon],
  templateUrl: './components-date-time-picker.component.html',
  styleUrl: './components-date-time-picker.component.css',
})
export class ComponentsDateTimePickerComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly grid = viewChild.required<ElementRef<HTMLElement>>('grid');

  /** The chosen time. It reports choices only, never what the host has written. */
  readonly value = model<Date | null>(null);
  /** Shown first, and again after each choice. */
  readonly startView = input<ViewName>('day');
  /** The view in which a tap chooses; in a coarser one it leads on. */
  readonly minView = input<ViewName>('minute');
  readonly maxView = input<ViewName>('year');
  readonly minuteStep = input<number | null>(5);
  readonly dayStartHour = input<number | null>(8);
  readonly selectFilter = input<(cell: Cell, viewName: ViewName) => boolean>(() => true);
  /** A class for cells that stand out, and can be chosen all the same. */
  readonly marked = input<(cell: Cell, viewName: ViewName) => 'booked' | 'off' | null>(() => null);
  /** Where it opens without a value. */
  readonly startDate = input<number>();
  /** "Now" where the dates count. */
  readonly now = input<() => number>(Date.now);
  readonly OnViewChange = output<Activated>();

  protected readonly icons = { chevronBack, chevronForward, chevronUp };
  private readonly providers = computed<Record<ViewName, ModelProvider>>(() => {
    const now = this.now();
    return {
      year: calendarView('year', now),
      month: calendarView('month', now),
      day: calendarView('day', now),
      hour: calendarView('hour', now),
      minute: MinuteModelProvider({ step: this.minuteStep(), startDayHour: this.dayStartHour() }, now),
    };
  });
  private readonly chosen = computed(() => this.value()?.getTime());
  /** The view on show and a moment in it; a new value brings its own period. */
  private readonly place = linkedSignal<number | undefined, { viewName: ViewName; move: 'getModel' | Move; from: number }>({
    source: this.chosen,
    computation: (value, before) => ({
      viewName:
        before?.value.viewName ?? viewNames[Math.max(viewNames.indexOf(this.minView()), viewNames.indexOf(this.startView()))] ?? 'day',
      move: 'getModel',
      from: value ?? this.startDate() ?? this.now()(),
    }),
  });
  readonly view = computed<ViewModel>(() => {
    const { viewName, move, from } = this.place();
    const view = this.providers()[viewName][move](from, this.chosen());
    const [allowed, marked] = [this.selectFilter(), this.marked()];
    for (const cell of view.rows.flatMap(({ cells }) => cells)) {
      const mark = marked(cell, viewName);
      cell.classes = {
        ...cell.classes,
        [`drill-picker-${viewName}`]: true,
        'drill-picker-disabled': !allowed(cell, viewName),
        ...(mark && { [mark]: true }),
      };
    }
    return view;
  });

  constructor() {
    // A finger that has come back to where it was put down turns no page.
    sideways(this.grid, {
      onEnd: ({ deltaX }) => Math.abs(deltaX) > 30 && this.turn(deltaX < 0 ? 'rightButton' : 'leftButton'),
    });
  }

  protected show(from: number, viewName = this.view().viewName, move: 'getModel' | Move = 'getModel'): void {
    this.place.set({ viewName, move, from });
  }

  /** From where it is by now: a slow phone may hear of the next tap before it has drawn the last one. */
  protected turn(way: 'leftButton' | 'rightButton'): void {
    this.show(this.view()[way].value);
  }

  protected up(): void {
    const { upButton, viewName } = this.view();
    if (viewName !== this.maxView()) this.show(upButton.value, coarser(viewName));
  }

  protected activate(cell: Cell): void {
    if (cell.classes['drill-picker-disabled']) return;
    const { viewName } = this.view();
    const date = new Date(cell.value);
    const last = viewName === this.minView();
    if (last && this.chosen() !== cell.value) this.value.set(date);
    this.show(cell.value, last ? this.startView() : coarser(viewName, -1));
    this.OnViewChange.emit({ viewName, date });
  }

  protected move(event: KeyboardEvent): void {
    const move = keys[event.key];
    if (!move) return;
    event.preventDefault();
    this.show(this.view().activeDate, undefined, move);
    afterNextRender(() => this.element.querySelector<HTMLElement>('.drill-picker-active')?.focus(), { injector: this.injector });
  }
}
