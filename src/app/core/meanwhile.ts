import { signal } from '@angular/core';

export const alike = (one: unknown, other: unknown): boolean => JSON.stringify(one ?? null) === JSON.stringify(other ?? null);

/** Each field that this person has changed since he read it (`before`) is his, all others are as the server has them `now`. */
export function overTheirs<T extends object>(before: T, mine: T, now: T): T {
  const own = Object.entries(mine).filter(([field, value]) => !alike(value, before[field as keyof T]));
  return { ...now, ...Object.fromEntries(own) };
}

/** A form over a record that others write too. */
export class SharedForm<T extends object> {
  readonly fields;

  constructor(private before: T) {
    this.fields = signal(before);
  }

  edit(changes: Partial<T>): void {
    this.fields.update((fields) => ({ ...fields, ...changes }));
  }

  /** Before a save: what others have saved meanwhile comes into the form, unless this person has changed it too. Gives what to send. */
  renew(now: T): T {
    this.fields.update((mine) => overTheirs(this.before, mine, now));
    this.before = now;
    return this.fields();
  }

  /** This is on the server now. What was typed since counts as changed. */
  saved(sent: T): void {
    this.before = sent;
  }
}
