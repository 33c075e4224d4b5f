import { readDate, slashDate } from '../../core/dates';

export const defaultReminder = 'Jour -1 à 19h';

/** The day and the hour at which the patient is reminded, for "Jour -2 à 18h" and an appointment on this day ("DD/MM/YYYY"). */
export function reminderFields(reminder: string, day: string): { dateremind: string | undefined; timeremind: string } {
  // The number as a number: "-10" begins with "-1".
  const days = Number(/-(\d+)/.exec(reminder)?.[1] ?? 1);
  const hour = /(\d+)h/.exec(reminder)?.[1] ?? '19';
  return { dateremind: slashDate(readDate(day)?.subtract(days, 'day')) || undefined, timeremind: `${hour}:00` };
}
