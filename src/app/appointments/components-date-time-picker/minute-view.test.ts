/*
 * Checks which start times the minute view lists for an hour, which of them it marks, and where
 * the keys lead. Dates are built in local time and the present is fixed at 09:30, so results don't
 * depend on the clock.
 */
import { MinuteModelProvider } from './minute-view';
import type { ViewModel } from './view-model';

const at = (hour: number, minute = 0, day = 15) => new Date(2026, 4, day, hour, minute).getTime();
const now = () => at(9, 30);
const times = ({ rows }: ViewModel) => rows.map(({ cells }) => cells.map(({ display }) => display).join(' '));
const marked = ({ rows }: ViewModel, mark: string) =>
  rows
    .flatMap(({ cells }) => cells)
    .filter(({ classes }) => classes[`drill-picker-${mark}`])
    .map(({ display }) => display);

// With 25 minutes from 08:00 the run goes 08:50, 09:15, 09:40, so hour 9 doesn't begin at 09:00.
// With 90 it goes 09:30, 11:00 and leaves hour 10 empty.
it.each([
  [25, 8, 7, []],
  [25, 8, 8, ['08:00 08:25 08:50']],
  [25, 8, 9, ['09:15 09:40']],
  [25, 9, 9, ['09:00 09:25 09:50']],
  [90, 8, 10, []],
  [20, 8.5, 8, ['08:00 08:20 08:40']],
  [null, null, 23, ['23:00 23:05 23:10 23:15', '23:20 23:25 23:30 23:35', '23:40 23:45 23:50 23:55']],
])('every %s minutes from %s o’clock on: the times of hour %i', (step, startDayHour, hour, rows) => {
  expect(times(MinuteModelProvider({ step, startDayHour }, now).getModel(at(hour)))).toEqual(rows);
});

it.each([0, -5, NaN])('a step of %s is one minute', (step) => {
  // Sixty times in rows of four make 15 rows.
  expect(MinuteModelProvider({ step }, now).getModel(at(9)).rows).toHaveLength(15);
});

it('marks the value, the present and where the keys stand, and follows the keys from hour to hour', () => {
  const grid = MinuteModelProvider({ step: 25 }, now);
  // 09:30 falls between two starts and marks the earlier, 09:15. The moment 09:00 precedes them
  // all, so the first cell is active.
  const nine = grid.getModel(at(9), at(9, 30));
  expect({ selected: marked(nine, 'selected'), now: marked(nine, 'now'), active: marked(nine, 'active') }).toEqual({
    selected: ['09:15'],
    now: ['09:15'],
    active: ['09:15'],
  });
  expect(marked(grid.getModel(at(9), at(9, 30, 16)), 'selected')).toEqual([]);
  const reached = (view: ViewModel) => marked(view, 'active')[0];
  // 09:40 plus an hour is 10:40, which falls back to the start at 10:30.
  expect({
    right: reached(grid.goRight(at(9, 40))),
    down: reached(grid.goDown(at(8))),
    page: reached(grid.pageDown(at(9, 40))),
    end: reached(grid.goEnd(at(9, 15))),
  }).toEqual({ right: '10:05', down: '09:40', page: '10:30', end: '09:40' });
});
