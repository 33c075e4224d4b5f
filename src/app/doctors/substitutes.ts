import dayjs, { Dayjs } from 'dayjs';
import type { SubstituteRecord } from '../records/doctor-details';

/** Who stands in for a doctor on a day: the first and the last day count whole, and the later entry of two wins. */
export function substituteOn(substitutes: readonly SubstituteRecord[] | null | undefined, day: Dayjs): SubstituteRecord | null {
  return (substitutes ?? []).findLast(({ start_date, end_date }) =>
    !day.isBefore(dayjs(start_date), 'day') && !day.isAfter(dayjs(end_date), 'day')) ?? null;
}
