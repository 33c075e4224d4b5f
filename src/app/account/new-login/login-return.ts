import { readJson } from '../../core/form';
import type { LoginReturn } from '../../records/session';

/** Where a log-in leads back to, as the screen that asked for it says in the address; null when none did, or for a doctor who can't be read. */
export function loginReturn(request: LoginReturn): LoginReturn | null {
  const { from, room } = request;
  return from && (from !== 'user-doctor-detais' || readJson<{ id?: string }>(room)?.id) ? request : null;
}
