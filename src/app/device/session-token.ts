import { jwtDecode } from 'jwt-decode';
import type { SessionIdentity, SessionToken } from '../records/session';

/** The claims of a log-in token, or null when it names nobody. Absent ids become empty texts. */
export function readToken(token: unknown): SessionToken | null {
  try {
    const { data } = jwtDecode<{ data: Record<string, unknown> }>(String(token));
    const text = (name: keyof SessionIdentity) => (data[name] == null ? '' : String(data[name]));
    const identity: SessionIdentity = {
      id_login: text('id_login'),
      id_token: text('id_token'),
      id_patient: text('id_patient'),
      id_doctor: text('id_doctor'),
      id_secretary: text('id_secretary'),
    };
    return identity.id_patient || identity.id_doctor || identity.id_secretary ? { data: identity } : null;
  } catch {
    return null;
  }
}
