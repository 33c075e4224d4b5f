import { readDate } from '../../core/dates';
import type { HolidaySpan } from '../../records/doctor-details';

/** Whether a time lies within one of the doctor's absences. The very first and last moments of an absence don't. */
export function inHoliday(time: Date | null, holidays: readonly HolidaySpan[] | null | undefined): boolean {
  return !!time && (holidays ?? []).some(({ start, end }) => readDate(start)?.isBefore(time) && readDate(end)?.isAfter(time));
}
