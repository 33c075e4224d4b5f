import dayjs, { Dayjs } from 'dayjs';

const zones: Readonly<Record<string, string>> = {
  tn: 'Africa/Tunis', dz: 'Africa/Algiers', ma: 'Africa/Casablanca', ly: 'Africa/Tripoli', eg: 'Africa/Cairo', tr: 'Europe/Istanbul', sa: 'Asia/Riyadh',
  sn: 'Africa/Dakar', ci: 'Africa/Abidjan', ke: 'Africa/Nairobi', ml: 'Africa/Bamako', cd: 'Africa/Kinshasa', ae: 'Asia/Dubai', om: 'Asia/Muscat',
};

/** What the clock on a practice's wall shows. Its hours and free times count by it, wherever the patient's phone is. */
export function practiceTime(country: string | null | undefined, now = new Date()): Dayjs {
  const timeZone = zones[country ?? ''];
  // Swedes write "2026-12-23 08:00:00".
  return dayjs(timeZone ? now.toLocaleString('sv-SE', { timeZone }) : now);
}
