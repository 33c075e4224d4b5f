import dayjs, { Dayjs } from 'dayjs';

const zones: Readonly<Record<string, string>> = {
  tn: 'Africa/Tunis', dz: 'Africa/Algiers', ma: 'Africa/Casablanca', ly: 'Africa/Tripoli', eg: 'Africa/Cairo', tr: 'Europe/Istanbul', sa: 'Asia/Riyadh',
  sn: 'Africa/Dakar', ci: 'Africa/Abidjan', ke: 'Africa/Nairobi', ml: 'Africa/Bamako', cd: 'Africa/Kinshasa', ae: 'Asia/Dubai', om: 'Asia/Muscat',
};

/** Making one takes a slow phone longer than all that it then tells. */
const clocks = new Map<string, Intl.DateTimeFormat>();

function clockOf(timeZone: string): Intl.DateTimeFormat {
  // Swedes write "2026-12-23 08:00:00".
  const clock = clocks.get(timeZone) ?? new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
  clocks.set(timeZone, clock);
  return clock;
}

/** What the clock on a practice's wall shows. Its hours and free times count by it, wherever the patient's phone is. */
export function practiceTime(country: string | null | undefined, now = new Date()): Dayjs {
  const timeZone = zones[country ?? ''];
  return dayjs(timeZone ? clockOf(timeZone).format(now) : now);
}
