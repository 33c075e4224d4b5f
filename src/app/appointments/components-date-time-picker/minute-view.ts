import dayjs from 'dayjs';
import { after, before, Cell, ModelProvider, providerOf, rowsOf } from './view-model';

export interface MinuteGrid {
  /** Minutes between two start times; 5 when none is given. */
  step?: number | null;
  /** The hour with which each day's run of times begins; 8 when none is given. A fraction doesn't count. */
  startDayHour?: number | null;
}

/**
 * The start times within one hour. They are no minutes of that hour: each day has one run of them, from its first hour on,
 * so that consultations follow each other without a gap.
 */
export function MinuteModelProvider({ step, startDayHour }: MinuteGrid, now: () => number): ModelProvider {
  // A length that is none must not fill the memory.
  const minutes = step == null ? 5 : step > 0 ? step : 1;
  const first = Math.floor(startDayHour ?? 8) * 60;
  const shift = (by: number) => (from: number) => dayjs(from).add(by, 'minute').valueOf();

  const getModel: ModelProvider['getModel'] = (moment, value) => {
    const hour = dayjs(moment).locale('fr').startOf('hour');
    const next = hour.add(1, 'hour');
    const cells: Cell[] = [];
    const minuteOfDay = hour.hour() * 60;
    for (let at = first + Math.max(0, Math.ceil((minuteOfDay - first) / minutes)) * minutes; at < minuteOfDay + 60; at += minutes) {
      const time = hour.add(at - minuteOfDay, 'minute');
      cells.push({ display: time.format('HH:mm'), ariaLabel: time.format('D MMMM YYYY HH:mm'), value: time.valueOf(), classes: {} });
    }
    const latest = (at: number | null | undefined) =>
      at != null && hour.valueOf() <= at && at < next.valueOf() ? cells.filter((cell) => cell.value <= at).at(-1) : undefined;
    // An hour is entered at its start, where its first time may still be to come.
    const active = latest(moment) ?? cells[0];
    const [selected, current] = [latest(value), latest(now())];
    for (const cell of cells)
      cell.classes = {
        'drill-picker-active': cell === active,
        'drill-picker-selected': cell === selected,
        'drill-picker-now': cell === current,
      };

    return {
      viewName: 'minute',
      viewLabel: hour.format('D MMM YYYY HH:mm'),
      activeDate: active?.value ?? moment,
      rows: rowsOf(cells, 4),
      leftButton: before(hour.subtract(1, 'hour')),
      upButton: { value: hour.valueOf(), ariaLabel: hour.format('D MMM YYYY') },
      rightButton: after(next),
    };
  };

  return providerOf(getModel, {
    goLeft: shift(-minutes),
    goRight: shift(minutes),
    goUp: shift(-4 * minutes),
    goDown: shift(4 * minutes),
    pageUp: shift(-60),
    pageDown: shift(60),
    goHome: (from) => dayjs(from).startOf('hour').valueOf(),
    goEnd: (from) => dayjs(from).endOf('hour').valueOf(),
  });
}
