import dayjs from 'dayjs';
import { slashDate } from '../../core/dates';
import type { AgendaDay } from '../../records/agenda';
import type { Cell, ViewName } from '../components-date-time-picker/view-model';
import { getWorkdays, intervalDisabled, type WorkingHours } from '../working-hours';

/** Whether a doctor can be booked then: from today on, in working hours, today in those still ahead. */
export function isSelectable(value: number, view: ViewName, now: number, { startHour, endHour }: WorkingHours): boolean {
  if (view === 'year' || view === 'month') return value >= dayjs(now).subtract(1, view).valueOf();
  if (view !== 'hour') return value >= dayjs(now).subtract(1, 'day').valueOf();
  const day = dayjs(value).startOf('day');
  const begun = day.isSame(now, 'day') && dayjs(now).hour() > startHour;
  return value >= (begun ? now : day.hour(Math.floor(startHour)).valueOf()) && value <= day.hour(endHour - 1).valueOf();
}

/** The doctor doesn't work on that day, in that hour or at that time. */
export function isOff(value: number, view: ViewName, hours: WorkingHours): boolean {
  if (view === 'day') return getWorkdays(hours, new Date(value));
  const half = 30 * 60_000;
  return view === 'minute'
    ? intervalDisabled(hours, new Date(value))
    : view === 'hour' && [value, value + half].every((slot) => intervalDisabled(hours, new Date(slot)));
}

/** An appointment starts in this hour, or at this very time. */
export function isBooked({ value, classes }: Pick<Cell, 'value' | 'classes'>, view: ViewName, days: readonly AgendaDay[]): boolean {
  if ((view !== 'hour' && view !== 'minute') || (view === 'hour' && classes['drill-picker-disabled'])) return false;
  const date = slashDate(new Date(value));
  return !!days.find(({ day }) => day === date)?.event.some(({ startTime, allDay }) => !allDay && dayjs(startTime).isSame(value, view));
}
