/** Lower case without accents, joined letters and Arabic vowel marks, so that "beja" finds "Béja", and "coeur" "cœur". */
export const plain = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u064b-\u0655]/g, '')
    .toLowerCase()
    .replaceAll('œ', 'oe');

export const isArabic = (text: string): boolean => /[\u0600-\u06ff]/.test(text);

/** Whether every word of the search stands in one of the texts. */
export function matches(search: string, ...texts: (string | null)[]): boolean {
  const all = plain(texts.join(' '));
  return plain(search)
    .split(/\s+/)
    .every((word) => all.includes(word));
}

/** Whether two names have the same words, in whatever order. */
export function sameName(one: string, other: string): boolean {
  const words = (text: string): string => plain(text).split(/\s+/).filter(Boolean).sort().join(' ');
  return words(one) === words(other);
}

export const pageOf = <T>(list: T[], page: number, size = 10): T[] => list.slice(page * size, (page + 1) * size);

/** Great-circle distance in kilometres. */
export function kilometres(from: { lat: number; lng: number }, to: { lat: number | null; lng: number | null }): number {
  if (to.lat === null || to.lng === null) return Infinity;
  const rad = Math.PI / 180;
  const half = (angle: number): number => Math.sin((angle * rad) / 2) ** 2;
  const a = half(to.lat - from.lat) + Math.cos(from.lat * rad) * Math.cos(to.lat * rad) * half(to.lng - from.lng);
  return 12742 * Math.asin(Math.sqrt(a));
}

/** Reads "36.8,10.2". */
export function readPosition(text: string): { lat: number; lng: number } | undefined {
  const [lat, lng] = text.split(',').map(Number);
  return text && Number.isFinite(lat) && Number.isFinite(lng) ? { lat: lat ?? 0, lng: lng ?? 0 } : undefined;
}
