import { clockTime } from '../../core/dates';
import type { AgendaEvent } from '../../records/agenda';

/** What place and colour say of an appointment, for those who don't see them. */
export function eventDetails({ startTime, allDay, type }: AgendaEvent): string {
  return allDay ? type : `${clockTime(startTime)}, ${type}`;
}

/** What a screen reader calls an appointment of the calendar. */
export function eventLabel(event: AgendaEvent): string {
  return [event.name, eventDetails(event)].filter(Boolean).join(', ');
}
