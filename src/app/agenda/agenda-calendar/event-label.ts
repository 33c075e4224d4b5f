import { clockTime } from '../../core/dates';
import type { AgendaEvent } from '../../records/agenda';

/** What a screen reader calls an appointment of the calendar. */
export function eventLabel({ name, startTime, allDay, type }: AgendaEvent): string {
  return [name, !allDay && clockTime(startTime), type].filter(Boolean).join(', ');
}
