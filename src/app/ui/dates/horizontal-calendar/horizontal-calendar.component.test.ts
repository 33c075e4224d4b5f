/*
 * Checks the day strip through its buttons, title and outputs. setUp renders it with a fake
 * gesture controller and returns functions that read the page afresh, so a test can set inputs,
 * tap or pan and then compare. The fixed dates lie around the end of February 2024, a leap year,
 * so the strip crosses a month's end.
 */
import 'dayjs/locale/fr';
import { TestBed } from '@angular/core/testing';
import { GestureController } from '@ionic/angular/gesture-controller';
import dayjs from 'dayjs';
import { CalendarDay, compareCalendarDays, generateCalendarDay } from './calendar-day';
import { HorizontalCalendarComponent } from './horizontal-calendar.component';

beforeAll(() => dayjs.locale('fr'));

function setUp(inputs: Record<string, unknown>) {
  // The fake create keeps the strip's own gesture handlers here, so that pan below can call them
  // as a finger would.
  const pan: { onMove?: (detail: { deltaX: number }) => void; onEnd?: () => void } = {};
  const create = (gesture: typeof pan) => {
    Object.assign(pan, gesture);
    return { enable: () => undefined, destroy: () => undefined };
  };
  TestBed.configureTestingModule({ providers: [{ provide: GestureController, useValue: { create } }] });
  const fixture = TestBed.createComponent(HorizontalCalendarComponent);
  const selected: string[] = [];
  let moves = 0;
  // Subscribed before the first inputs are set, since the first change detection already emits the
  // selection.
  fixture.componentInstance.daySelected.subscribe((day: CalendarDay) => selected.push(day.dayValue.format('DD/MM HH:mm')));
  fixture.componentInstance.nextDayClicked.subscribe(() => moves++);
  const set = (values: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  };
  set(inputs);
  const host = fixture.nativeElement as HTMLElement;
  const days = () => [...host.querySelectorAll('button')];
  return {
    set,
    selected,
    days,
    moves: () => moves,
    title: () => host.querySelector('h2')?.textContent,
    shown: () =>
      days()
        .map((day) => day.querySelector('strong')?.textContent)
        .join(' '),
    pan: (...distances: number[]) => {
      distances.forEach((deltaX) => pan.onMove!({ deltaX }));
      pan.onEnd!();
      fixture.detectChanges();
    },
  };
}

it('brings a given day to the middle and selects it, excluded or not', () => {
  // Without this minDate the current time would be the limit, and every day shown would be
  // excluded, not only the weekend.
  const strip = setUp({ SetselectDay: new Date(2024, 2, 2, 14, 47), minDate: new Date(2024, 0, 1) });
  expect({ title: strip.title(), days: strip.shown(), selected: strip.selected }).toEqual({
    title: 'février 2024',
    days: '28 29 1 2 3 4 5',
    selected: ['02/03 14:47'],
  });
  expect(strip.days().map((day) => day.ariaDisabled ?? day.getAttribute('aria-disabled'))).toEqual([
    'false',
    'false',
    'false',
    'true',
    'true',
    'false',
    'false',
  ]);
  expect(strip.days()[3]?.className).toContain('selected');

  // 3 March is a Sunday, so its tap is ignored; 1 March is a Friday and is emitted at each tap.
  strip.days()[4]?.click();
  strip.days()[2]?.click();
  strip.days()[2]?.click();
  strip.set({ SetselectDay: '' });
  // A day that comes in a new object is selected again.
  strip.set({ SetselectDay: new Date(2024, 2, 2, 14, 47) });
  expect(strip.selected).toEqual(['02/03 14:47', '01/03 14:47', '01/03 14:47', '02/03 14:47']);
});

it('moves one day for each step of a pan, without changing the selection', () => {
  const strip = setUp({ SetselectDay: new Date(2024, 2, 2) });
  // At a width of 375 a step is (375 - 75) / 7, about 42.86 pixels, and a pan of exactly one step
  // does not move yet.
  strip.pan(-300 / 7);
  expect(strip.moves()).toBe(0);
  // -60 makes the first move and -88 the second, being 45.14 past the first step; -90 is only 4.29
  // past the second.
  strip.pan(-30, -60, -88, -90);
  expect({ moves: strip.moves(), title: strip.title(), days: strip.shown(), selected: strip.selected.length }).toEqual({
    moves: 2,
    title: 'mars 2024',
    days: '1 2 3 4 5 6 7',
    selected: 1,
  });
  // Each pan begins anew.
  strip.pan(10);
  expect(strip.shown()).toBe('1 2 3 4 5 6 7');
  strip.pan(50);
  expect(strip.shown()).toBe('29 1 2 3 4 5 6');
});

it('compares days, not clock times', () => {
  const same = (one: string, other: string) => compareCalendarDays(generateCalendarDay(one), generateCalendarDay(other));
  expect(same('2024-03-01 08:00', '2024-03-01 23:59')).toBe(true);
  expect(same('2024-03-01 23:59', '2024-03-02 00:00')).toBe(false);
});
