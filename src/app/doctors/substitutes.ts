import type { Dayjs } from 'dayjs';
import { readDate } from '../core/dates';
import type { SubstituteRecord } from '../records/doctor-details';

/** Who stands in for a doctor on a day: the first and the last day count whole, and the later entry of two wins. */
export function substituteOn(substitutes: readonly SubstituteRecord[] | null | undefined, day: Dayjs): SubstituteRecord | null {
  return (
    (substitutes ?? [])
      .filter(({ start_date, end_date }) => {
        const [first, last] = [readDate(start_date), readDate(end_date)];
        return first && last && !day.isBefore(first, 'day') && !day.isAfter(last, 'day');
      })
      .at(-1) ?? null
  );
}
