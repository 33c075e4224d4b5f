import { computed, signal } from '@angular/core';

/** Forms and servers write line ends in their own way, and drop the blanks that a phone's keyboard adds. */
const bare = (_key: string, value: unknown): unknown =>
  typeof value === 'string' ? value.replace(/[^\S\n]*(\r\n?|\n|$)/g, '\n').trim() : value;

/** Whether two values are the same to whoever reads them. */
export const alike = (one: unknown, other: unknown): boolean => JSON.stringify(one ?? null, bare) === JSON.stringify(other ?? null, bare);

/** What becomes of a field that two people have changed: here this person's value counts. */
type Both = (theirs: unknown, mine: unknown) => unknown;
const minesCounts: Both = (_, mine) => mine;
/** Of a text, or of a list of them, what either has written stays. */
export const bothTexts: Both = (theirs, mine) => {
  if (Array.isArray(theirs) && Array.isArray(mine))
    return [...(theirs as unknown[]), ...(mine as unknown[]).filter((one) => !theirs.some((other) => alike(one, other)))];
  const [one, other] = [theirs, mine].map((text) => String(text ?? '')) as [string, string];
  if (one.includes(other)) return theirs;
  return other.includes(one) ? mine : `${one}\n${other}`;
};

/** Each field that this person has changed since he read it (`before`) is his, all others are as the server has them `now`. */
export function overTheirs<T extends object>(before: T, mine: T, now: T, both = minesCounts): T {
  const field = (name: string, value: unknown) => {
    const [then, theirs] = [before[name as keyof T], now[name as keyof T]];
    if (alike(value, then)) return theirs;
    return alike(theirs, then) ? value : both(theirs, value);
  };
  return { ...now, ...Object.fromEntries(Object.entries(mine).map(([name, value]) => [name, field(name, value)])) };
}

/** A form over a record that others write too. */
export class SharedForm<T extends object> {
  private readonly before;
  readonly fields;
  /** Something in it isn't on the server. */
  readonly changed = computed(() => !alike(this.fields(), this.before()));

  constructor(
    empty: T,
    private readonly both = minesCounts,
  ) {
    this.before = signal(empty);
    this.fields = signal(empty);
  }

  edit(changes: Partial<T>): void {
    this.fields.update((fields) => ({ ...fields, ...changes }));
  }

  /** Before a save: what others have saved meanwhile comes into the form, unless this person has changed it too. Gives what to send. */
  renew(now: T): T {
    this.fields.update((mine) => overTheirs(this.before(), mine, now, this.both));
    this.before.set(now);
    return this.fields();
  }

  /** This is on the server now. What was typed since counts as changed. */
  saved(sent: T): void {
    this.before.set(sent);
  }
}
