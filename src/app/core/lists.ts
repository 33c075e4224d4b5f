export type ListFilter = Readonly<Record<string, readonly unknown[] | null | undefined>>;

/** Keeps the items whose fields hold one of the allowed values, types included; an empty list allows everything. */
export function Filter<T extends object>(items: readonly T[], filter: ListFilter): T[] {
  const query = Object.entries(filter).filter((entry): entry is [string, readonly unknown[]] => !!entry[1]?.length);
  return items.filter((item) => query.every(([field, allowed]) => field in item && allowed.includes(item[field as keyof T])));
}

/** The items under their keys, in the order in which these come first: what `Map.groupBy` does, on newer phones only. */
export function grouped<K, T>(items: readonly T[], keyOf: (item: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}
