export interface Row {
  id: number;
}

/** Reads an id as forms, sockets and addresses write it: 57, "57" or "TC57"; 0 for anything else. */
export function readId(value: unknown): number {
  const text = typeof value === 'number' || typeof value === 'string' ? String(value).trim() : '';
  return /^(TC)?\d{1,15}$/.test(text) ? Number(text.replace('TC', '')) : 0;
}

/** All entities of one kind, in the order in which they were made. */
export class Table<T extends Row> {
  private readonly rows = new Map<number, T>();
  private readonly nextId: () => number;

  constructor(nextId?: () => number) {
    let last = 0;
    this.nextId = nextId ?? (() => ++last);
  }

  add(fields: Omit<T, 'id'> & { id?: number }): T {
    const row = { ...fields, id: fields.id ?? this.nextId() } as T;
    this.rows.set(row.id, row);
    return row;
  }

  /** The entity of this id, given as a number or as its text; undefined when there is none. */
  get(id: unknown): T | undefined {
    return this.rows.get(readId(id));
  }

  /** The entity that another one links to: it always exists. */
  at(id: number): T {
    const row = this.rows.get(id);
    if (!row) throw new Error(`No entity ${id}`);
    return row;
  }

  remove(row: T): void {
    this.rows.delete(row.id);
  }

  all(): T[] {
    return [...this.rows.values()];
  }

  where(test: (row: T) => unknown): T[] {
    return this.all().filter(test);
  }

  find(test: (row: T) => unknown): T | undefined {
    for (const row of this.rows.values()) if (test(row)) return row;
    return undefined;
  }

  get size(): number {
    return this.rows.size;
  }
}
