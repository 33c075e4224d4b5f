import type { Dayjs } from 'dayjs';
import { isoWeekday, minutesOf } from '../../../doctors/opening-hours';
import type { OpeningHoursRow } from '../../../doctors/opening-hours/opening-hours-row';

const STEP = 30;

/** The hours of a date's weekday; the table begins on Monday. */
export function rowOf(hours: readonly OpeningHoursRow[], day: Dayjs): OpeningHoursRow | undefined {
  return hours[isoWeekday(day) - 1];
}

/** Every half hour of both sessions, the end included; today only what is still to come. */
export function timesOf(hours: readonly OpeningHoursRow[], day: Dayjs, now: Dayjs): string[][] {
  const past = day.isSame(now, 'day') ? now.hour() * 60 + now.minute() : 0;
  return [0, 1].map((nth) => {
    const session = rowOf(hours, day)?.times[nth];
    const times: string[] = [];
    if (!session?.start) return times;
    for (let at = minutesOf(session.start); at <= Math.min(minutesOf(session.end), 1439); at += STEP) {
      if (at >= past)
        times.push(
          day
            .startOf('day')
            .hour(Math.floor(at / 60))
            .minute(at % 60)
            .format('HH:mm'),
        );
    }
    return times;
  });
}
