import type { DaySessions, WeeklySchedule } from '../opening-hours';

/** One day of the hours table, Monday first. */
export interface OpeningHoursRow {
  day: string;
  times: DaySessions;
  /** 0 without a first session, else how many there are. */
  seance: 0 | 1 | 2;
}

const labels = ['Lundi', 'Mardi', 'Mercredi', 'Jeudi', 'Vendredi', 'Samedi', 'Dimanche'];

/** As many days as the schedule has keys, counted from Monday. */
export function parseToArray(schedule: WeeklySchedule | null, texts: Readonly<Record<string, string>>): OpeningHoursRow[] {
  return labels.slice(0, Object.keys(schedule ?? {}).length).map((label, index) => {
    const times = schedule?.[String(index + 1)] ?? [null, null];
    return { day: texts[label] ?? '', times, seance: !times[0] ? 0 : times[1] ? 2 : 1 };
  });
}
