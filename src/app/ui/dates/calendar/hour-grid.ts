import { atMinute } from '../../../core/dates';
import { grouped } from '../../../core/lists';
import type { CalendarDay, CalendarEntry, PlacedEntry, TimeCell } from './calendar';

export interface Hours {
  startHour: number;
  endHour: number;
  /** Minutes. */
  slot: number;
}

const minuteOf = (date: Date) => date.getHours() * 60 + date.getMinutes();

/** The hours that a view needs: by whole slots more where something lies outside. */
export function grownHours({ startHour, endHour, slot }: Hours, entries: readonly CalendarEntry<unknown>[]): Hours {
  let [from, to] = [startHour * 60, endHour * 60];
  for (const { start, end } of entries) {
    from = Math.min(from, minuteOf(start));
    to = Math.max(to, minuteOf(start) + (end.getTime() - start.getTime()) / 60_000);
  }
  const grown = (minutes: number) => Math.ceil(minutes / slot) * slot;
  return {
    startHour: Math.max(0, startHour * 60 - grown(startHour * 60 - from)) / 60,
    endHour: Math.min(24 * 60, endHour * 60 + grown(to - endHour * 60)) / 60,
    slot,
  };
}

const rowsOf = ({ startHour, endHour, slot }: Hours) => Math.max(1, Math.ceil(((endHour - startHour) * 60) / slot));

/** The times at which a day's slots begin. */
export function slotTimes(day: Date, hours: Hours): Date[] {
  const { startHour, slot } = hours;
  return Array.from({ length: rowsOf(hours) }, (_, row) => atMinute(day, Math.round(startHour * 60) + row * slot));
}

/** In which slot an entry begins; what lies outside the hours stands at their edge. */
export function rowOf({ start }: CalendarEntry<unknown>, hours: Hours): number {
  return Math.min(rowsOf(hours) - 1, Math.max(0, Math.floor((minuteOf(start) - hours.startHour * 60) / hours.slot)));
}

/** A piece of a week's column, so many slots high. */
export interface ColumnPiece<T> extends TimeCell<T> {
  row: number;
  rows: number;
  disabled: boolean;
}

/**
 * A day's column in the week: each free slot, each time at which something begins, and the closed time in one piece.
 * Something long covers the slots after it until the next one begins.
 */
export function columnPieces<T>({ date, entries }: CalendarDay<T>, hours: Hours, disabled: (time: Date) => boolean): ColumnPiece<T>[] {
  const times = slotTimes(date, hours);
  const begins = grouped(entries, (entry) => rowOf(entry, hours));
  const pieces: ColumnPiece<T>[] = [];
  let covered = 0;
  times.forEach((time, row) => {
    const here = begins.get(row);
    const before = pieces[pieces.length - 1];
    if (here) {
      covered = Math.max(covered, ...here.map(({ end }) => Math.ceil((end.getTime() - time.getTime()) / 60_000 / hours.slot) + row));
      pieces.push({ time, row, rows: 1, entries: here, disabled: false });
    } else if (before && row < covered) {
      before.rows++;
    } else {
      const closed = disabled(time);
      if (closed && before?.disabled) before.rows++;
      else pieces.push({ time, row, rows: 1, entries: [], disabled: closed });
    }
  });
  return pieces;
}

/**
 * Puts what overlaps side by side: each entry in the first column that is free at its time; those that touch one another share the
 * width. Where that has no room for so many columns, the last one stands for all the others.
 */
export function sideBySide<T>(entries: readonly CalendarEntry<T>[], minimum = 1, room = Infinity): PlacedEntry<T>[] {
  const placed: PlacedEntry<T>[] = [];
  let group: PlacedEntry<T>[] = [];
  /** When each column of the group is free again. */
  let free: number[] = [];
  const close = () => {
    const columns = Math.min(free.length, room);
    for (const one of group) one.columns = columns;
    const rest = free.length > room ? group.filter(({ column }) => column >= room - 1) : [];
    placed.push(...group.filter((one) => !rest.includes(one)));
    if (rest[0]) placed.push({ ...rest[0], column: room - 1, crowd: rest.map(({ entry }) => entry) });
    [group, free] = [[], []];
  };
  for (const entry of entries) {
    const start = entry.start.getTime();
    if (free.every((end) => end <= start)) close();
    const found = free.findIndex((end) => end <= start);
    const column = found < 0 ? free.length : found;
    free[column] = Math.max(entry.end.getTime(), start + minimum * 60_000);
    group.push({ entry, column, columns: 1 });
  }
  close();
  return placed;
}

/** Where an entry stands in the day's grid, in slots from its top. */
export function placeOf(entry: CalendarEntry<unknown>, hours: Hours): { top: number; height: number } {
  const { start, end } = entry;
  const top = (minuteOf(start) - hours.startHour * 60) / hours.slot;
  return {
    top: Math.min(Math.max(0, top), rowsOf(hours) - 1),
    height: Math.max(1, (end.getTime() - start.getTime()) / 60_000 / hours.slot),
  };
}

/** How many rows high each slot of a week is: as high as its fullest day needs. */
export function slotHeights(days: readonly CalendarDay<unknown>[], hours: Hours, rowsFor: (entries: number) => number): number[] {
  const begins = days.map(({ entries }) => {
    const counts = new Map<number, number>();
    for (const entry of entries) counts.set(rowOf(entry, hours), (counts.get(rowOf(entry, hours)) ?? 0) + 1);
    return counts;
  });
  return Array.from({ length: rowsOf(hours) }, (_, row) => Math.max(1, ...begins.map((counts) => rowsFor(counts.get(row) ?? 0))));
}
