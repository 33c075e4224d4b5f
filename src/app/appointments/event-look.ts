import { isoDate } from '../core/dates';
import type { AgendaEvent, RdvStatus } from '../records/agenda';
import { isToCome } from './agenda-events';

interface Look {
  /** Class of a card: its stripe. */
  item: string;
  /** Class of a badge: its stripe and background. */
  badge: string;
  /** Which of the agenda's colours. */
  tone: string;
}

const looks: Partial<Record<RdvStatus, Look>> = {
  'Confirmé': { item: 'ConfirmeEv', badge: 'Confirme', tone: 'confirme' },
  'Expiré': { item: 'ExpireEv', badge: 'Expire', tone: 'expire' },
  'En cours': { item: 'EncoursEv', badge: 'Encours', tone: 'encours' },
  'Annulé': { item: 'AnnuleEv', badge: 'Annule', tone: 'annule' },
  'Effectué': { item: 'EffectueEv', badge: 'Effectue', tone: 'effectue' },
  'Noshow': { item: 'NoshowEv', badge: 'noShow', tone: 'noshow' },
};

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
  const look = looks[shownStatus(event, now)];
  if (!look) return '';
  if (kind === 'icon') return `var(--agenda-${look.tone}-ink)`;
  return kind === 'item' ? look.item : look.badge;
}

/** The background of an event's status chip. */
export function chipLook(event: AgendaEvent, now: Date): string {
  const status = shownStatus(event, now);
  const unpaid = status === 'Confirmé' && event.telemed && event.payed === 0;
  const tone = unpaid ? 'annule' : looks[status]?.tone;
  return tone ? `var(--agenda-${tone}-soft)` : '';
}
