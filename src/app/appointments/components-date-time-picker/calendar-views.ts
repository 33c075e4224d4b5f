/*
 * Builds the year, month, day and hour views of the date picker from one table of settings.
 * calendarView picks the settings of a view and makes getModel, which draws the period around a
 * moment. providerOf then combines it with the keyboard steps, each of which turns one timestamp
 * into another before the view is drawn. Nothing is kept between calls: the moment, the chosen
 * value and the present come in each time.
 */
import dayjs, { Dayjs, ManipulateType } from 'dayjs';
import { mondayOf } from '../../core/dates';
import { after, before, ModelProvider, providerOf, rowsOf, ViewName } from './view-model';

interface View {
  unit: 'year' | 'month' | 'day' | 'hour';
  columns: number;
  /** The first moment of the period that holds this one, and how long periods are. */
  start(moment: Dayjs): Dayjs;
  length: [amount: number, unit: ManipulateType];
  /** The first cell, and how many there are; a view of days begins in the month before. */
  first?(start: Dayjs): Dayjs;
  count: number;
  label(start: Dayjs): string;
  display: string;
  ariaLabel: string;
  rowLabels?: readonly string[];
}

const views: Record<Exclude<ViewName, 'minute'>, View> = {
  year: {
    unit: 'year',
    columns: 4,
    count: 12,
    length: [12, 'year'],
    // Blocks begin at a multiple of 12: 2026 % 12 is 10, so the block runs from 2016 to 2027.
    start: (moment) => moment.startOf('year').subtract(moment.year() % 12, 'year'),
    label: (start) => `${start.year()} – ${start.year() + 11}`,
    display: 'YYYY',
    ariaLabel: 'YYYY',
  },
  month: {
    unit: 'month',
    columns: 4,
    count: 12,
    length: [1, 'year'],
    start: (moment) => moment.startOf('year'),
    label: (start) => start.format('YYYY'),
    display: 'MMM',
    ariaLabel: 'MMMM YYYY',
  },
  day: {
    unit: 'day',
    columns: 7,
    count: 42,
    length: [1, 'month'],
    start: (moment) => moment.startOf('month'),
    // For May 2026, which begins on a Friday, the grid starts on Monday 27 April, and its 42 cells
    // end on 7 June. The locale is set again because a Dayjs made from a plain Date doesn't carry
    // the French one over.
    first: (start) => dayjs(mondayOf(start.toDate())).locale('fr'),
    label: (start) => start.format('MMMM YYYY'),
    display: 'D',
    ariaLabel: 'D MMMM YYYY',
    rowLabels: ['lun.', 'mar.', 'mer.', 'jeu.', 'ven.', 'sam.', 'dim.'],
  },
  hour: {
    unit: 'hour',
    columns: 4,
    count: 24,
    length: [1, 'day'],
    start: (moment) => moment.startOf('day'),
    label: (start) => start.format('dddd D MMMM YYYY'),
    display: 'HH:mm',
    ariaLabel: 'D MMMM YYYY HH:mm',
  },
};

/** The years, months, days or hours to choose among, in French as the rest of the practice's screens. */
export function calendarView(viewName: Exclude<ViewName, 'minute'>, now: () => number): ModelProvider {
  const {
    unit,
    columns,
    count,
    length,
    start: startOf,
    first = (start: Dayjs) => start,
    label,
    display,
    ariaLabel,
    rowLabels,
  } = views[viewName];
  const read = (moment: number) => dayjs(moment).locale('fr');
  const shift = (amount: number, by: ManipulateType) => (from: number) => read(from).add(amount, by).valueOf();

  const getModel: ModelProvider['getModel'] = (moment, value) => {
    const start = startOf(read(moment));
    // The first moment after the period. A cell that starts exactly here already counts as future,
    // such as 1 June in the view of May.
    const next = start.add(...length);
    // Cut down to the start of its unit, because the active cell is found by comparing exact
    // moments. The null check on value matters too: Dayjs reads undefined as the present, which
    // would mark today as selected.
    const active = read(moment).startOf(unit);
    const cells = Array.from({ length: count }, (_cell, index) => first(start).add(index, unit)).map((date) => ({
      display: date.format(display),
      ariaLabel: date.format(ariaLabel),
      value: date.valueOf(),
      classes: {
        'drill-picker-active': date.isSame(active),
        'drill-picker-selected': value != null && date.isSame(value, unit),
        'drill-picker-now': date.isSame(now(), unit),
        'drill-picker-past': date.isBefore(start),
        'drill-picker-future': !date.isBefore(next),
      },
    }));
    return {
      viewName,
      viewLabel: label(start),
      activeDate: active.valueOf(),
      leftButton: before(start.subtract(...length)),
      rightButton: after(next),
      upButton: { value: start.valueOf(), ariaLabel: start.format(viewName === 'hour' ? 'MMMM YYYY' : 'YYYY') },
      rowLabels,
      rows: rowsOf(cells, columns),
    };
  };

  // Up and down move by a whole row: 7 days in the day view, 4 months in the month view. Dayjs
  // keeps month steps within the month, so a page down from 31 January 2026 lands on 28 February.
  return providerOf(getModel, {
    goLeft: shift(-1, unit),
    goRight: shift(1, unit),
    goUp: shift(-columns, unit),
    goDown: shift(columns, unit),
    pageUp: shift(-length[0], length[1]),
    pageDown: shift(...length),
    goHome: (from) => startOf(read(from)).valueOf(),
    // One millisecond before the next period; getModel cuts it down to the last cell, 31 May for
    // any day in May.
    goEnd: (from) =>
      startOf(read(from))
        .add(...length)
        .valueOf() - 1,
  });
}
