import { recordOf } from '../../core/form';
import { alike } from '../../core/meanwhile';
import { endOf, Hours, readSchedule, WeeklySchedule } from '../../doctors/opening-hours';
import type { DoctorProfileRecord, Season } from '../../records/doctor-profile';

/** A day's first and second session. */
export type Times = readonly [Hours | null, Hours | null];

/** A day of the week as its card shows it. */
export interface DayRow {
  day: string;
  /** How many sessions it has; 0 is closed. */
  seance: 0 | 1 | 2;
  times: Times;
}

const days = ['Lundi', 'Mardi', 'Merc', 'Jeudi', 'Vend.', 'Sam.', 'Dim.'];
const weekend = ['Sam.', 'Dim.'];
export const monday = 'Lundi';

/** The seven days of a week, Monday first. What is missing is closed. */
export function parseToArray(week: WeeklySchedule | null): DayRow[] {
  return days.map((day, index) => {
    const [first = null, second = null] = week?.[index + 1] ?? [];
    return { day, seance: first ? (second ? 2 : 1) : 0, times: [first, second] };
  });
}

/** The week in the form in which readers compare it letter by letter: "1" to "7", two entries a day. */
export function parseToObject(rows: readonly DayRow[]): WeeklySchedule {
  return Object.fromEntries(rows.map(({ times }, index) => [index + 1, times]));
}

function usualTimes(seance: number, withoutHours: boolean): Times {
  if (!seance) return [null, null];
  if (withoutHours) return [{ start: '00:00', end: '24:00' }, null];
  return [{ start: '08:00', end: '12:00' }, seance === 2 ? { start: '14:00', end: '18:00' } : null];
}

/** Gives a day this many sessions, at the usual times. Monday speaks for the whole working week. */
export function changeCheck(rows: readonly DayRow[], day: string, seance: DayRow['seance'], withoutHours: boolean): DayRow[] {
  const meant = (row: DayRow) => (day === monday ? !weekend.includes(row.day) : row.day === day);
  return rows.map((row) => (meant(row) ? { ...row, seance, times: usualTimes(seance, withoutHours) } : row));
}

/** Monday's hours for the whole working week. */
export function appforAll(rows: readonly DayRow[]): DayRow[] {
  return rows.map((row) => (weekend.includes(row.day) || !rows[0] ? row : { ...rows[0], day: row.day }));
}

/** How a session is understood that doesn't end later on its day. */
export function understood(session: Hours): string {
  return endOf(session) > 1440 ? `Jusqu’au lendemain à ${session.end}` : '';
}

/** Moves one end of a session. */
export function setHours(rows: readonly DayRow[], day: string, session: number, end: keyof Hours, time: string): DayRow[] {
  const moved = (hours: Hours | null, index: number) => (hours && index === session ? { ...hours, [end]: time } : hours);
  return rows.map((row) => (row.day === day ? { ...row, times: [moved(row.times[0], 0), moved(row.times[1], 1)] } : row));
}

/** Null for a season that was never set. */
export type Weeks = Partial<Record<Season, WeeklySchedule | null>>;

const seasons = ['ramadan', 'summer', 'winter'] as const;
const isOpen = (week?: WeeklySchedule | null) => parseToArray(week ?? null).some(({ seance }) => seance);
export const closedWeek = parseToObject(parseToArray(null));
/** The doctor has set the hours of some season. */
export const hasHours = (weeks: Weeks): boolean => seasons.some((season) => isOpen(weeks[season]));

/** The practice's weeks once it no longer receives by queue: a day that was open as a whole gets the usual first hours. */
export function withTimes(weeks: Weeks): Weeks {
  const whole = ({ times: [first, second] }: DayRow) => first?.start === '00:00' && endOf(first) === 1440 && !second;
  const timed = (rows: readonly DayRow[]) => rows.map((row) => (whole(row) ? { ...row, times: usualTimes(1, false) } : row));
  const changed = seasons.map((season) => [season, weeks[season] && parseToObject(timed(parseToArray(weeks[season])))]);
  return { ...weeks, ...Object.fromEntries(changed) };
}

/** The seasons that go on with the hours of the `leading` one: the server holds the same for both, and the doctor hasn't `edited` theirs. */
export const followers = (stored: Weeks, leading: Season | undefined, edited: ReadonlySet<Season>): Season[] =>
  seasons.filter((season) => leading && season !== leading && !edited.has(season) && alike(stored[season], stored[leading]));

export function readWeeks(opening: DoctorProfileRecord['opening']): Weeks {
  const read = Object.entries(recordOf<Weeks>(opening) ?? {}).map(([season, hours]) => [season, readSchedule(hours)] as const);
  // Readers rely on each season having its seven days.
  const weeks: Weeks = Object.fromEntries(read.map(([season, week]) => [season, week ? parseToObject(parseToArray(week)) : undefined]));
  // Three closed weeks have only gone out with the hours of teleconsultations.
  return hasHours(weeks) ? weeks : { telemed: weeks.telemed };
}

/**
 * What the weeks are saved with. A season that was never set takes over the hours of the one that was set `first`: a closed week would take the
 * patients' free times away; only the doctor himself closes one.
 */
export function everySeason(weeks: Weeks, first: Season = 'winter', unset?: WeeklySchedule): Weeks {
  const usual = [weeks[first], weeks.winter, weeks.summer, weeks.ramadan].find(isOpen);
  const filled = seasons.map((season) => [season, weeks[season] ?? usual ?? unset] as const);
  return { ...Object.fromEntries(filled), telemed: weeks.telemed ?? undefined };
}
