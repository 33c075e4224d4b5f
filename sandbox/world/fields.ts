/** An object that came from outside: nobody knows what it holds. */
export type Fields = Record<string, unknown>;

export const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value);

/** Without any when the value is no object. */
export const fieldsOf = (value: unknown): Fields => (isRecord(value) ? value : {});
