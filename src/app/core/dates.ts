import 'dayjs/locale/ar-tn';
import 'dayjs/locale/fr';
import { signal } from '@angular/core';
import dayjs, { Dayjs } from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';

dayjs.extend(relativeTime);
dayjs.locale('fr');

/** Arabic counts "دقيقتين", "5 دقائق", "39 دقيقة"; the date library knows one plural only. */
const arabicCount =
  (one: string, two: string, few: string) =>
  (count: number): string =>
    count === 2 ? two : `${count} ${count % 100 >= 3 && count % 100 <= 10 ? few : one}`;

Object.assign(dayjs.Ls['ar-tn']?.relativeTime ?? {}, {
  future: 'بعد %s',
  mm: arabicCount('دقيقة', 'دقيقتين', 'دقائق'),
  hh: arabicCount('ساعة', 'ساعتين', 'ساعات'),
  dd: arabicCount('يومًا', 'يومين', 'أيام'),
  MM: arabicCount('شهرًا', 'شهرين', 'أشهر'),
  yy: arabicCount('سنة', 'سنتين', 'سنوات'),
});

type When = Dayjs | Date | string | null | undefined;

/** Servers, records and older releases write dates with the year or the day first, with dashes or slashes, with or without a time. */
const form = /^(\d{4})([-/])(\d\d)(?:\2(\d\d)(?: (\d\d:\d\d(?::\d\d)?)(?:\.\d+)?)?)?$/;

function parse(text: string): Date | null {
  const [, year, , month, day = '01', time = '00:00'] = form.exec(text.replace(/^(\d\d)([-/])(\d\d)\2(\d{4})/, '$4$2$3$2$1')) ?? [];
  const date = new Date(`${year}-${month}-${day}T${time}`);
  // Some browsers take 31 February for 2 March.
  return date.getDate() === Number(day) ? date : null;
}

/** A date in any of these forms, or an ISO time with its zone; null for everything else, the 31st of February too. */
export function readDate(when: When): Dayjs | null {
  // Left to itself the library reads 05/03/2024 as 3 May.
  const date = dayjs(typeof when === 'string' && !/^\d{4}-\d\d-\d\dT/.test(when) ? parse(when) : when);
  return when && date.isValid() ? date : null;
}

/** Countries that change their clocks with the season, and the clocks that were needed: making the first one takes a slow phone as long as a screen. */
const zones: Readonly<Record<string, string>> = { ma: 'Africa/Casablanca', eg: 'Africa/Cairo' };
const clocks = new Map<string, Intl.DateTimeFormat>();
/** The others, by their hours ahead of Greenwich. */
const hoursAhead: Readonly<Record<string, number>> = { tn: 1, dz: 1, cd: 1, ly: 2, tr: 3, sa: 3, ke: 3, ae: 4, om: 4, sn: 0, ci: 0, ml: 0 };

/** "Now" and "today": what the clock on a practice's wall shows, wherever the phone is. Without a country it hangs in Tunis. */
export function practiceTime(country?: string | null, now = new Date()): Dayjs {
  const timeZone = zones[country ?? ''];
  if (!timeZone) return dayjs(new Date(now.getTime() + (hoursAhead[country ?? ''] ?? 1) * 3_600_000).toISOString().slice(0, 19));
  // Swedes write "2026-12-23 08:00:00".
  const clock = clocks.get(timeZone) ?? new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
  clocks.set(timeZone, clock);
  return dayjs(clock.format(now));
}

/** A time on the practice's clock as the rest of the world reads it: "2026-12-23T09:05:00+01:00", wherever the phone is. */
export function zonedTime(time: Dayjs, country?: string | null): string {
  const written = (clock: Dayjs) => Date.UTC(clock.year(), clock.month(), clock.date(), clock.hour(), clock.minute(), clock.second());
  // How far the practice's clock is ahead of the one that shows this time in Greenwich.
  const minutes = (written(practiceTime(country, new Date(written(time)))) - written(time)) / 60_000;
  const [hours, rest] = [Math.trunc(Math.abs(minutes) / 60), Math.abs(minutes) % 60];
  return `${time.format('YYYY-MM-DDTHH:mm:ss')}${minutes < 0 ? '-' : '+'}${two(hours)}:${two(rest)}`;
}

/** Midnight of a day, or of the one so many days later: by the calendar, as a day may have 23 or 25 hours. */
export const midnight = (date: Date, later = 0) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + later);
/** So many minutes after a day's midnight, by the clock on the wall. */
export const atMinute = (day: Date, minute: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minute);
/** Midnight of the Monday before a date. */
export const mondayOf = (date: Date) => midnight(date, -((date.getDay() + 6) % 7));
/** The first day of a month, or of the one so many months later. */
export const monthOf = (date: Date, later = 0) => new Date(date.getFullYear(), date.getMonth() + later, 1);
export const sameDay = (one: Date, other: Date) => midnight(one).getTime() === midnight(other).getTime();
/** How many days later the second one is. */
export const daysBetween = (from: Date, to: Date) => Math.round((midnight(to).getTime() - midnight(from).getTime()) / 86_400_000);

/** How many years old somebody born on this day is; null without a day that has been. */
export function ageOf(birth: When, today = practiceTime()): number | null {
  const born = readDate(birth);
  return born && !born.isAfter(today) ? today.diff(born, 'year') : null;
}

const words = signal('fr');

/** Sets the language of weekdays and months. Templates and signals that write one follow it. */
export function speakDates(language: 'fr' | 'ar-tn' | 'en'): void {
  dayjs.locale(language);
  words.set(language);
}

/** Writes a date; nothing for what is none. */
const writer =
  (pattern: string) =>
  (when: When): string => {
    words();
    return readDate(when)?.format(pattern) ?? '';
  };

/** "2026-12-23" */
export const isoDate = writer('YYYY-MM-DD');
/** "2026-12-23 09:05" */
export const isoDateTime = writer('YYYY-MM-DD HH:mm');
/** "2026/12/23" */
export const slashIsoDate = writer('YYYY/MM/DD');
/** "23-12-2026" */
export const dashDate = writer('DD-MM-YYYY');
/** "23-12-2026 09:05" */
export const dashDateTime = writer('DD-MM-YYYY HH:mm');
/** "23/12/2026" */
export const slashDate = writer('DD/MM/YYYY');
/** "23/12/2026 09:05" */
export const slashDateTime = writer('DD/MM/YYYY HH:mm');
/** "mer. 23": the other way round "12 mar." would be a day in March. */
export const dayLabel = writer('ddd DD');
/** "09:05, 5/3/26" */
export const timeAndDay = writer('HH:mm, D/M/YY');
const writtenTime = writer('HH:mm');
const two = (number: number) => String(number).padStart(2, '0');
/** "09:05"; a calendar writes hundreds at once, for which the date library takes too long. */
export const clockTime = (when: When): string =>
  when instanceof Date && !Number.isNaN(when.getTime()) ? `${two(when.getHours())}:${two(when.getMinutes())}` : writtenTime(when);

/** "23/12/2026 à 09:05", for a French sentence. */
export const dateAtTime = writer('DD/MM/YYYY [à] HH:mm');
/** A date and its time within a sentence of the app's language; where the language is another one, no word stands between them. */
export const translatedDateAtTime = (when: When): string => (words() === 'fr' ? dateAtTime : slashDateTime)(when);
/** "23" */
export const dayNumber = writer('DD');
/** "mer. 23/12/2026" */
export const slashDay = writer('ddd DD/MM/YYYY');
/** "mer. 23 déc." */
export const shortDay = writer('ddd DD MMM');
/** "mer. 23 décembre" */
export const longDay = writer('ddd DD MMMM');
/** "mer. 5 mars 2026", with the day's number as people say it. */
export const dayDate = writer('ddd D MMM YYYY');
/** "mer. 23 déc. 2026" */
export const shortDate = writer('ddd DD MMM YYYY');
/** "mer. 23 12 2026" */
export const numberedDay = writer('ddd DD MM YYYY');
/** "déc." */
export const shortMonth = writer('MMM');
/** "déc. 23" */
export const monthDay = writer('MMM DD');
/** "déc. 23, 2026" */
export const monthDate = writer('MMM DD, YYYY');

/** "23 déc. 09:05" */
export const dayMonthTime = writer('DD MMM HH:mm');
/** "déc. 23, 2026 09:05" */
export const monthDateTime = writer('MMM DD, YYYY HH:mm');
const shortWeekday = writer('ddd');
/** "mer" */
export const weekday = (when: When): string => shortWeekday(when).replace('.', '');
/** "M": its first letter. */
export const weekdayLetter = (when: When): string => weekday(when).charAt(0).toUpperCase();

/** How far away a time is, in the date library's words: "dans 2 heures", "il y a un jour". Tomorrow evening is in one day. */
export function dateFormat(when: When, now: Dayjs): string {
  words();
  const date = readDate(when);
  const inDays = date && Math.abs(date.diff(now, 'hour')) >= 22 && !date.isSame(now, 'day');
  return (inDays ? date.startOf('day').from(now.startOf('day')) : date?.from(now))?.toLowerCase() ?? '';
}

/** How long ago something came. What a phone whose clock is some minutes behind the server's doesn't expect yet came just now. */
export function timeAgo(when: When, now: Dayjs): string {
  const date = readDate(when);
  const ahead = date ? date.diff(now, 'minute', true) : 0;
  return dateFormat(date && ahead > 0 && ahead < 10 ? now.locale(date.locale()) : date, now);
}

/** In French whatever the app's language, as the titles of the practice's screens. */
const frenchWriter =
  (pattern: string) =>
  (when: When): string =>
    readDate(when)?.locale('fr').format(pattern) ?? '';

/** "décembre 2026" */
export const frenchMonthYear = frenchWriter('MMMM YYYY');
/** "décembre" */
export const frenchMonth = frenchWriter('MMMM');
/** "mer. 23 décembre 2026" */
export const frenchDay = frenchWriter('ddd DD MMMM YYYY');
