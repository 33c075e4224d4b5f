import { computed, signal } from '@angular/core';
import { recordOf } from './form';
import { Undecided } from './request-failed';

/** Forms and servers write line ends in their own way, and drop the blanks that a phone's keyboard adds. */
const bare = (_key: string, value: unknown): unknown =>
  typeof value === 'string' ? value.replace(/[^\S\n]*(\r\n?|\n|$)/g, '\n').trim() : value;

/** Whether two values are the same to whoever reads them. */
export const alike = (one: unknown, other: unknown): boolean => JSON.stringify(one ?? null, bare) === JSON.stringify(other ?? null, bare);

type Texts = readonly string[];
const areTexts = (value: unknown): boolean => Array.isArray(value) && value.every((one) => typeof one === 'string');
/** Opening hours: each day has its sessions. */
const isWeek = (value: unknown): value is object => Object.values(recordOf(value) ?? { none: null }).every(Array.isArray);
const without = (texts: Texts, others: Texts) => texts.filter((one) => one.trim() && !others.some((other) => alike(one, other)));

interface Merged<T> {
  value: T;
  /** Both have changed the same: a person has to decide. */
  both?: boolean;
}

/**
 * Joins a value as it was read (`before`), as it stands in the form (`mine`) and as others have left it (`theirs`). What only one side has changed
 * counts, in a list each entry by itself, in a week each day. Where both sides have, the form's value does.
 */
export function merge<T>(before: T, mine: T, theirs: T): Merged<T> {
  if (alike(mine, theirs) || alike(theirs, before)) return { value: mine };
  if (alike(mine, before)) return { value: theirs };
  if (isWeek(before) && isWeek(mine) && isWeek(theirs)) return { value: mergeFields<object>(before, mine, theirs).fields as T };
  if (![before, mine, theirs].every(areTexts)) return { value: mine, both: true };
  const [were, wanted, are] = [before, mine, theirs] as [Texts, Texts, Texts];
  const [added, removed] = [without(wanted, were), without(were, wanted)];
  const entries = [...without(are, [...removed, ...added]), ...added];
  // The same entry has gone from both lists, and something else has come.
  return { value: entries as T, both: without(removed, are).length > 0 && without(entries, were).length > 0 };
}

/** Joins each field of a record, see `merge`. */
export function mergeFields<T extends object>(before: T, mine: T, theirs: T): { fields: T; both: (keyof T)[] } {
  const merged = Object.keys(mine).map((key) => {
    const name = key as keyof T;
    return { name, ...merge(before[name], mine[name], theirs[name]) };
  });
  return {
    fields: { ...theirs, ...Object.fromEntries(merged.map(({ name, value }) => [name, value])) },
    both: merged.filter(({ both }) => both).map(({ name }) => name),
  };
}

/** Some fields of a record. */
const only = <T extends object>(names: readonly (keyof T)[], value: (name: keyof T) => unknown) =>
  Object.fromEntries(names.map((name) => [name, value(name)])) as Partial<T>;

/** A form over a record that others write too. */
export class SharedForm<T extends object> {
  /** What the server holds, as far as is known. */
  readonly before;
  /** What went out last. Its answer may have got lost. */
  private sent: T | undefined;
  readonly fields;
  /** Something in it isn't on the server. */
  readonly changed = computed(() => !alike(this.fields(), this.before()));

  /** Of `texts` a person sees both versions where somebody else has changed the same one. */
  constructor(
    empty: T,
    private readonly texts: readonly (keyof T)[] = [],
  ) {
    this.before = signal(empty);
    this.fields = signal(empty);
  }

  edit(changes: Partial<T>): void {
    this.fields.update((fields) => ({ ...fields, ...changes }));
  }

  private merge(now: T) {
    const { sent } = this;
    // What this phone has sent, and the server holds, is no colleague's.
    const arrived = sent ? (Object.keys(now) as (keyof T)[]).filter((name) => alike(now[name], sent[name])) : [];
    return mergeFields({ ...this.before(), ...only(arrived, (name) => now[name]) }, this.fields(), now);
  }

  /** What others have saved comes into the form. What is being changed here stays as it is typed until it is saved. */
  renew(now: T): void {
    const { fields, both } = this.merge(now);
    this.fields.set(fields);
    this.before.update((before) => ({ ...now, ...only(both, (name) => before[name]) }));
  }

  /** The form as it is to be saved over what others have saved meanwhile. A text that both sides have changed isn't sent yet: its field shows both versions, to be decided. */
  toSend(now: T): T {
    const { fields, both } = this.merge(now);
    const asked = both.filter((name) => this.texts.includes(name));
    const versions = (name: keyof T) =>
      Array.isArray(fields[name]) ? fields[name] : [now[name], fields[name]].filter(Boolean).join('\n\n');
    this.fields.set({ ...fields, ...only(asked, versions) });
    this.before.set(now);
    if (asked.length) throw new Undecided();
    return (this.sent = fields);
  }

  /** This is on the server now. What was typed since counts as changed. */
  saved(sent: T): void {
    this.before.set(sent);
    this.sent = undefined;
  }
}
