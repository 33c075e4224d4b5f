interface Present<T> {
  value: T;
  connections: Set<string>;
  leaving?: NodeJS.Timeout;
}

/**
 * Who is here. Somebody stays present while one connection holds him; when the last one was cut off
 * rather than closed he has a moment to come back before he counts as gone.
 */
export class Presence<T> {
  readonly #present = new Map<string, Present<T>>();
  readonly #patience: number;
  readonly #onGone: (value: T) => void;

  constructor(patience: number, onGone: (value: T) => void) {
    this.#patience = patience;
    this.#onGone = onGone;
  }

  /** True for somebody who was not here before. */
  enter(who: string, connection: string, value: T): boolean {
    const known = this.#present.get(who);
    if (known) {
      clearTimeout(known.leaving);
      known.value = value;
      known.connections.add(connection);
      return false;
    }
    this.#present.set(who, { value, connections: new Set([connection]) });
    return true;
  }

  /** Ends what one connection holds. */
  leave(connection: string, cutOff = false): void {
    for (const [who, present] of this.#present) {
      if (!present.connections.delete(connection) || present.connections.size) continue;
      const gone = () => {
        this.#present.delete(who);
        this.#onGone(present.value);
      };
      if (cutOff) present.leaving = setTimeout(gone, this.#patience).unref();
      else gone();
    }
  }

  has(who: string): boolean {
    return this.#present.has(who);
  }

  /** Everybody who is here, in the order of arrival. */
  all(): T[] {
    return [...this.#present.values()].map(({ value }) => value);
  }

  clear(): void {
    for (const { leaving } of this.#present.values()) clearTimeout(leaving);
    this.#present.clear();
  }
}
