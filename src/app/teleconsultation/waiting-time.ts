import type { Dayjs } from 'dayjs';
import { readDate } from '../core/dates';

/** So early that the day itself says more than thanks for waiting. */
export function isFarAhead(datetime: string, now: Dayjs): boolean {
  return (readDate(datetime)?.diff(now, 'hour') ?? 0) > 2;
}
