import type { TemplateRef, WritableSignal } from '@angular/core';

export type CalendarMode = 'month' | 'week' | 'day';

/** Something of the host's that takes place, and when. */
export interface CalendarEntry<T> {
  /** Stays as it is when the host reads the entry again: so does its drawing, and whoever is just tapping it hits it. */
  id: string;
  start: Date;
  end: Date;
  /** It has a day, but no time. */
  allDay: boolean;
  item: T;
}

/** The days on show; `endTime` is the midnight after the last one. */
export interface CalendarRange {
  startTime: Date;
  endTime: Date;
}

/** A day with what begins on it, the earliest first. */
export interface CalendarDay<T> {
  date: Date;
  entries: readonly CalendarEntry<T>[];
}

/** A slot of a day, with what begins in it. */
export interface TimeCell<T> {
  time: Date;
  entries: readonly CalendarEntry<T>[];
}

/** An entry of the day view, beside those at the same time. */
export interface PlacedEntry<T> {
  entry: CalendarEntry<T>;
  /** 0 is the first one. */
  column: number;
  /** How many share the width. */
  columns: number;
  /** It stands for all these, which find no room: this one is the first of them. */
  crowd?: readonly CalendarEntry<T>[];
}

/** What the host draws, and what it is given for each. */
export interface Drawings<T> {
  /** Below a day's number in the month. */
  monthDay: CalendarDay<T>;
  /** Over a day of the week. */
  weekHeader: CalendarDay<T>;
  /** A time of the week in which something begins. */
  weekTime: TimeCell<T>;
  /** A day of the week without times. */
  weekAllDay: CalendarDay<T>;
  /** An entry of the day, as large as its place. */
  dayEntry: PlacedEntry<T>;
  /** The whole day without times. */
  dayAllDay: CalendarDay<T>;
}

export type DrawingTemplates<T> = { readonly [K in keyof Drawings<T>]: TemplateRef<{ $implicit: Drawings<T>[K] }> };

/** What the month, week and day views read of their calendar. */
export interface CalendarHost<T> {
  drawings(): DrawingTemplates<T>;
  /** A day's entries, the earliest first. */
  entriesOn(): (day: Date) => readonly CalendarEntry<T>[];
  /** The entries are on their way. */
  busy(): boolean;
  now(): Date;
  currentDate(): Date;
  startHour(): number;
  endHour(): number;
  /** Minutes. */
  slot(): number;
  withoutHours(): boolean;
  dayDisabled(): (day: Date) => boolean;
  slotDisabled(): (time: Date) => boolean;
  /** How many rows of the week a time takes at which so many things begin. */
  rowsFor(): (entries: number) => number;
  /** What a screen reader calls a free slot. */
  slotName(): (time: Date) => string;
  /** The slide in view is drawn to its end. */
  readonly drawn: WritableSignal<boolean>;
  /** The slide in view can be used too: its neighbours follow. */
  ready(): boolean;
  /** The view can't be scrolled further up. */
  readonly atTop: WritableSignal<boolean>;
  /** The reader scrolls down, or up again. */
  tellScroll(down: boolean): void;
  tapDay(day: Date): void;
  tapTime(time: Date): void;
}
