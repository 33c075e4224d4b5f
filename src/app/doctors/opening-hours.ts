import type { Dayjs } from 'dayjs';
import { dateFormat, practiceTime } from '../core/dates';
import { readJson, recordOf } from '../core/form';

export interface Hours {
  start: string;
  end: string;
}

/** The first and the second session of a day; null where there is none. */
export type DaySessions = readonly (Hours | null)[];

/** Weekly hours, "1" for Monday to "7" for Sunday. */
export type WeeklySchedule = Readonly<Record<string, DaySessions | null>>;

/** The words of the opening text: a section of the screen that shows it. */
export interface OpeningTexts {
  Ouvert?: string;
  Ferme?: string;
  duration?: string;
  demain?: string;
  hour?: string;
}

/** The weekly hours of a doctor's record; null when there are none that can be read. */
export function readSchedule(hours: unknown): WeeklySchedule | null {
  return recordOf(typeof hours === 'string' ? readJson(hours) : hours);
}

/** "HH:mm" in minutes of the day; "24:00" ends it. */
export function minutesOf(time: string): number {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return hours * 60 + minutes;
}

/** When a session ends, in minutes of the day on which it begins: one from 21:00 to 01:00 goes on after midnight. */
export function endOf({ start, end }: Hours): number {
  return minutesOf(end) + (minutesOf(end) <= minutesOf(start) ? 1440 : 0);
}

/** The sessions that begin on a day. */
function begunOn(schedule: WeeklySchedule | null, day: number): Hours[] {
  const sessions = schedule?.[String(day)];
  return Array.isArray(sessions) ? sessions.filter((session): session is Hours => !!session?.start && !!session.end) : [];
}

/** The sessions of the evening before that go on into a day. */
export const goneOnInto = (schedule: WeeklySchedule | null, day: number): Hours[] =>
  begunOn(schedule, day === 1 ? 7 : day - 1).filter((session) => endOf(session) > 1440);

/** The hours of a day from midnight to midnight. */
export function sessionsOf(schedule: WeeklySchedule | null, day: number): Hours[] {
  return [
    ...goneOnInto(schedule, day).map(({ end }) => ({ start: '00:00', end })),
    ...begunOn(schedule, day).map((session) => (endOf(session) >= 1440 ? { start: session.start, end: '24:00' } : session)),
  ];
}

export function isoWeekday(date: Dayjs): number {
  return date.day() || 7;
}

/** Is the practice open, or when does it open next today? False when it does not open again today. */
export function verifHoursInterval(sessions: readonly Hours[], now: Dayjs): 'ouvert' | Dayjs | false {
  const minute = now.hour() * 60 + now.minute();
  const session = sessions.find(({ end }) => minute <= minutesOf(end));
  if (!session) return false;
  const start = minutesOf(session.start);
  return minute >= start ? 'ouvert' : now.startOf('day').add(start, 'minute');
}

/** "Cabinet ouvert", "Ouvre dans 2 heures", "Ouvre demain à 08:30", "Ouvre lundi à 15:00" or "Cabinet fermé". */
export function getOpenDuration(hours: unknown, texts: OpeningTexts, now: Dayjs = practiceTime()): string {
  const schedule = readSchedule(hours);
  const today = isoWeekday(now);
  const state = verifHoursInterval(sessionsOf(schedule, today), now);
  if (state === 'ouvert') return texts.Ouvert ?? '';
  if (state) return `${texts.duration ?? ''} ${dateFormat(state, now)}`;

  // Today's weekday comes last: it stands for next week.
  const next = [1, 2, 3, 4, 5, 6, 7].map((ahead) => ((today + ahead - 1) % 7) + 1).find((day) => sessionsOf(schedule, day).length);
  if (!next) return texts.Ferme ?? '';
  const day = next === (today % 7) + 1 ? texts.demain : `${now.day(next % 7).format('dddd')} ${texts.hour ?? ''}`;
  // The tables write the spaces around these words in French only.
  return `${texts.duration ?? ''} ${day ?? ''} ${sessionsOf(schedule, next)[0]?.start ?? ''}`.replace(/\s+/g, ' ').trim();
}
