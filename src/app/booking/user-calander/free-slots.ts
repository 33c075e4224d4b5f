import type { Dayjs } from 'dayjs';
import { readDate } from '../../core/dates';
import { DaySessions, endOf, goneOnInto, Hours, isoWeekday, minutesOf, WeeklySchedule } from '../../doctors/opening-hours';
import type { HolidaySpan } from '../../records/doctor-details';

/** A time must lie this far ahead to be booked. */
const NOTICE = 60;
/** When a record names no usable length of a consultation. */
const USUAL_LENGTH = 30;

export interface SlotQuestion {
  day: Dayjs;
  now: Dayjs;
  schedule: WeeklySchedule | null;
  /** Minutes of a consultation, as the doctor's record writes them. */
  length: unknown;
  /** Start times that the server reports as taken. */
  taken?: readonly string[];
  leave?: readonly HolidaySpan[] | null;
}

const clock = (minutes: number) => `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}`;

function sessionsOn(schedule: WeeklySchedule | null, day: Dayjs): DaySessions {
  return schedule?.[String(isoWeekday(day))] ?? [];
}

/** Every start time of a session, also one whose consultation would end after it; from 1440 on they lie on the next day. */
function startsOf(session: Hours | null | undefined, length: number): number[] {
  if (!session?.start || !session.end) return [];
  const [start, end] = [minutesOf(session.start), endOf(session)];
  return Array.from({ length: Math.max(0, Math.ceil((end - start) / length)) }, (_, nth) => start + nth * length);
}

/** The part of a day that a leave covers, in minutes [from, to). */
function absenceOn(day: Dayjs, { start, end }: HolidaySpan): [number, number] {
  const [first, last] = [readDate(start), readDate(end)];
  if (!first || !last || day.isBefore(first, 'day') || day.isAfter(last, 'day')) return [0, 0];
  const minute = (at: Dayjs) => at.hour() * 60 + at.minute();
  return [day.isSame(first, 'day') ? minute(first) : 0, day.isSame(last, 'day') ? minute(last) : 1440];
}

/** The times of a day's first and second session at which a patient can still book. */
export function freeSlots({ day, now, schedule, length, taken = [], leave }: SlotQuestion): [string[], string[]] {
  const minutes = Math.trunc(Number(length));
  const step = minutes > 0 ? minutes : USUAL_LENGTH;
  const absences = (leave ?? []).map((span) => absenceOn(day, span));
  const ahead = day.isAfter(now, 'day');
  const limit = now.add(NOTICE, 'minute');
  // A time within the limit's own minute can still be booked.
  const inTime = (start: number) =>
    ahead
    || limit.diff(
      day
        .startOf('day')
        .hour(Math.floor(start / 60))
        .minute(start % 60),
      'minute',
    ) < 1;
  const free = (starts: readonly number[]) =>
    starts
      .filter((start) => start >= 0 && start < 1440)
      .filter((start) => inTime(start) && !absences.some(([from, to]) => start >= from && start < to))
      .map(clock)
      .filter((time) => !taken.includes(time));
  const [first, second] = sessionsOn(schedule, day);
  const afterMidnight = goneOnInto(schedule, isoWeekday(day)).flatMap((session) => startsOf(session, step).map((start) => start - 1440));
  return [free([...afterMidnight, ...startsOf(first, step)]), free(startsOf(second, step))];
}

/** Days before today and weekdays without a first session can't be chosen. */
export function isExcluded(schedule: WeeklySchedule | null, day: Dayjs, now: Dayjs): boolean {
  return (
    day.isBefore(now, 'day') || (schedule !== null && !sessionsOn(schedule, day)[0]?.start && !goneOnInto(schedule, isoWeekday(day)).length)
  );
}
