import type { Dayjs } from 'dayjs';
import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import { readDate, shortDay } from '../core/dates';

dayjs.extend(relativeTime);

/** "dans 5 minutes", "il y a une heure" */
export function waitingTime(datetime: string, now: Dayjs): string {
  shortDay(datetime); // Whoever shows these words follows their language too.
  return readDate(datetime)?.from(now).toLowerCase() ?? '';
}

/** So early that the day itself says more than thanks for waiting. */
export function isFarAhead(datetime: string, now: Dayjs): boolean {
  return (readDate(datetime)?.diff(now, 'hour') ?? 0) > 2;
}
