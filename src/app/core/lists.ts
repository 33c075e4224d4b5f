export type ListFilter = Readonly<Record<string, readonly unknown[] | null | undefined>>;

/** Keeps the items whose fields hold one of the allowed values, types included; an empty list allows everything. */
export function Filter<T extends object>(items: readonly T[], filter: ListFilter): T[] {
  const query = Object.entries(filter).filter((entry): entry is [string, readonly unknown[]] => !!entry[1]?.length);
  return items.filter((item) => query.every(([field, allowed]) => field in item && allowed.includes(item[field as keyof T])));
}
