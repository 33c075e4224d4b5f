import { readDate, shortMonth } from '../../core/dates';
import { listOf, recordOf } from '../../core/form';

/** What a chart shows: a count of each series for each label, or null where there is none. */
export interface ChartData {
  labels: readonly string[];
  series: readonly { name: string; values: readonly (number | null)[] }[];
}

export const nothing: ChartData = { labels: [], series: [] };

/** Every reply is a list, of which only the first record counts. */
const recordIn = (reply: unknown) => listOf<Record<string, unknown>>(reply)[0] ?? {};

/** The counts of a record in its order, some of which come as texts; whatever is no number is left out. */
function countsOf(record: unknown): [name: string, count: number][] {
  return Object.entries(recordOf<Record<string, unknown>>(record) ?? {})
    .filter(([, count]) => /^\d+$/.test(String(count)))
    .map(([name, count]) => [name, Number(count)]);
}

const monthsOf = (record: unknown) => countsOf(record).filter(([name]) => /^\d{4}-/.test(name) && readDate(name) !== null);

/** The last ten months of one series. */
export function monthly(reply: unknown): ChartData {
  const months = monthsOf(recordIn(reply)).slice(-10);
  return months.length
    ? { labels: months.map(([month]) => shortMonth(month)), series: [{ name: '', values: months.map(([, count]) => count) }] }
    : nothing;
}

const states = ['En attente', 'Confirmé', 'Effectué', 'Annulé', 'Expiré'];

/** The appointments by their state: the numbers stand in this order, whatever their names. */
export function appointments(reply: unknown): ChartData {
  const record = recordIn(reply);
  if (!countsOf(record).length) return nothing;
  // A sum over no appointments may be null.
  const counts = Object.values(record).map((count) => Number(count) || 0);
  return { labels: states, series: [{ name: '', values: states.map((_, place) => counts[place] ?? 0) }] };
}

/** Several series over all months that occur in one of them, the oldest first, whereas the server begins with the newest. */
export function activity(reply: unknown): ChartData {
  const series = Object.entries(recordIn(reply))
    .map(([name, record]) => ({ name, counts: new Map(monthsOf(record)) }))
    .filter(({ counts }) => counts.size > 0);
  const months = [...new Set(series.flatMap(({ counts }) => [...counts.keys()]))].sort();
  return {
    labels: months.map((month) => shortMonth(month)),
    series: series.map(({ name, counts }) => ({ name, values: months.map((month) => counts.get(month) ?? null) })),
  };
}

/** A chart's counts in words, for people who can't see it. */
export function inWords({ labels, series }: ChartData): string {
  return series
    .map(({ name, values }) => {
      const counts = labels.flatMap((label, index) => (values[index] == null ? [] : `${label} ${values[index]}`)).join(', ');
      return name ? `${name} : ${counts}` : counts;
    })
    .join(' ; ');
}
