import { isoDate } from '../core/dates';
import type { AgendaEvent, RdvStatus } from '../records/agenda';
import { isToCome } from './agenda-events';
import { stateOf } from './rdv-states';

/** The status that counts for the eye: a request whose time has passed is expired. */
export function shownStatus(event: AgendaEvent, now: Date): RdvStatus {
  return event.type === 'En cours' && !isToCome(event, now) ? 'Expiré' : event.type;
}

/** The appointment was made on that day. */
export function bookedOn({ date_insert }: AgendaEvent, day: Date): boolean {
  return !!date_insert?.startsWith(isoDate(day));
}

export type LookKind = 'item' | 'icon' | null;

/** An event's card class, its colour for icons and texts, or its badge class; nothing for a deleted one. */
export function eventLook(event: AgendaEvent, kind: LookKind, now: Date): string {
  const { item = '', badge = '', tone } = stateOf(shownStatus(event, now));
  if (kind === 'icon') return tone ? `var(--agenda-${tone}-ink)` : '';
  return kind === 'item' ? item : badge;
}

/** The background of an event's status chip. */
export function chipLook(event: AgendaEvent, now: Date): string {
  const status = shownStatus(event, now);
  const unpaid = status === 'Confirmé' && event.telemed && event.payed === 0;
  const tone = unpaid ? 'annule' : stateOf(status).tone;
  return tone ? `var(--agenda-${tone}-soft)` : '';
}
