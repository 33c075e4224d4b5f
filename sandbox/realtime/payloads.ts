import { type Fields, fieldsOf, isRecord } from '../world/fields.ts';

/** What a web-socket frame says; nothing when it is not a JSON object. */
export function readFrame(frame: Buffer): Fields {
  try {
    return fieldsOf(JSON.parse(frame.toString()));
  } catch {
    return {};
  }
}

/** A party's name in every payload: "dr" or "pt" and its id; empty when the id is none. */
export function peer(kind: 'dr' | 'pt', id: unknown): string {
  const digits = typeof id === 'number' || typeof id === 'string' ? String(id) : '';
  return /^\d+$/.test(digits) ? kind + digits : '';
}

/** What may travel on to somebody else: a session's identity keeps its people, never its keys. */
export function relayable(payload: unknown): unknown {
  return JSON.parse(
    JSON.stringify(payload ?? null, (_key, value: unknown) => {
      if (!isRecord(value) || !('id_token' in value || 'jwt' in value)) return value;
      const { id_token: _token, id_login: _login, jwt: _jwt, ...rest } = value;
      return rest;
    }),
  );
}
