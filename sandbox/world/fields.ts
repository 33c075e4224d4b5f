/** An object that came from outside: nobody knows what it holds. */
export type Fields = Record<string, unknown>;

export const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value);

/** The fields of an object; none when the value is no object. */
export const fieldsOf = (value: unknown): Fields => (isRecord(value) ? value : {});

/** The objects of a list; none when the value is no list. */
export const recordsOf = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isRecord) : []);
