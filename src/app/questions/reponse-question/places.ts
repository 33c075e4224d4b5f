/** What lies before and after a question of the list: behind the last comes the first, unless there are but two. */
export function placesAround(index: number, length: number): number[] {
  if (length < 3) return Array.from({ length }, (_, place) => place);
  return [(index + length - 1) % length, index, (index + 1) % length];
}
