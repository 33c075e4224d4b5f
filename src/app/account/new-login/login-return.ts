import { readJson } from '../../core/form';
import type { LoginReturn } from '../../records/session';

/** What the screen that asked for a log-in says about itself. */
export type LoginRequest = Readonly<Partial<Record<'from' | 'room' | 'quest' | 'route' | 'doctor' | 'source' | 'appointment', string>>>;

/** Where a log-in leads back to; null when nobody asked for it, or for a doctor who can't be read. */
export function loginReturn({ from, room, quest, route, doctor, source, appointment }: LoginRequest): LoginReturn | null {
  if (from === undefined) return null;
  if (from === 'vantulink') return { from: route, route: from };
  if (from === 'deep-vantulink') return { from: route, doctor, source, appointment, route: from };
  if (from === 'user-doctor-detais' && !readJson<{ id?: string }>(room)?.id) return null;
  return { from, room, quest, route };
}
