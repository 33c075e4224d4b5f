export type FieldValue = string | number | boolean | Blob | null | undefined;
export type Fields = Readonly<Record<string, FieldValue>>;

/** A multipart form. An absent value is left out: a form would turn it into the word "undefined". */
export function toForm(fields: Fields): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) {
    if (value === null || value === undefined) continue;
    form.append(name, value instanceof Blob ? value : String(value));
  }
  return form;
}

/** A file takes its time on a slow connection, also one that travels as a long text. */
export function holdsFile(fields: Fields): boolean {
  return Object.values(fields).some((value) => value instanceof Blob || String(value).length > 20_000);
}

/** The reply as a list of records; empty when the server sent anything else. */
export function listOf<T extends object>(reply: unknown): T[] {
  return Array.isArray(reply) ? reply.filter((item): item is T => item !== null && typeof item === 'object') : [];
}

/** The reply as a record, or null when it is none or only says that there is no data. */
export function recordOf<T extends object>(reply: unknown): T | null {
  return reply !== null && typeof reply === 'object' && !Array.isArray(reply) ? (reply as T) : null;
}

/** Its digits are written, not counted: a server may send them as a number all the same. */
export const phoneText = <None extends null | undefined>(phone: string | None): string | None => (phone == null ? phone : String(phone));

export function readJson<T>(text: string | null | undefined): T | null {
  try {
    return text ? (JSON.parse(text) as T) : null;
  } catch {
    return null;
  }
}
