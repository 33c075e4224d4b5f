import { atMinute, readDate } from '../core/dates';
import { recordOf } from '../core/form';
import { minutesOf, readSchedule, sessionsOf } from '../doctors/opening-hours';
import type { DoctorProfileRecord, Season } from '../records/doctor-profile';

const weekdays = [1, 2, 3, 4, 5, 6, 7];

/** A week without any session, as the profile editor writes it. */
export const closed = JSON.stringify(Object.fromEntries(weekdays.map((day) => [day, [null, null]])));

/** What of a doctor's record shapes the calendar. */
export interface WorkingHours {
  /** The sessions of each weekday in minutes of the day, "1" for Monday: from the first up to the second, which no longer counts. */
  sessions: ReadonlyMap<number, readonly (readonly [number, number])[]>;
  /** The doctor's absences, in milliseconds. */
  leaves: readonly { start: number; end: number }[];
  /** The practice receives by queue: a visit has a day and no time. */
  allDay: boolean;
  /** Minutes of a consultation. */
  slot: number;
  /** The hours between which the doctor works on any day, teleconsultations included; 8 and 21 until hours are set. The first may be 8.5. */
  startHour: number;
  endHour: number;
}

/** The weeks that count at that time of the year, as the server stores them. */
function weeksOf(doctor: DoctorProfileRecord | null, now: Date) {
  const opening = recordOf<Partial<Record<Season, string | null>>>(doctor?.opening) ?? {};
  const summer = now.getMonth() === 6 || now.getMonth() === 7;
  return {
    fasting: doctor?.is_ramadan === 1 ? opening.ramadan : null,
    season: summer ? opening.summer : opening.winter,
    video: doctor?.has_telemed === 1 ? opening.telemed : null,
  };
}

/** Whether the doctor has set the hours of this time of the year. */
export function VerifConfig(doctor: DoctorProfileRecord | null, now: Date): boolean {
  const { fasting, season } = weeksOf(doctor, now);
  return [fasting, season].some((week) => week && week !== closed);
}

function readWeek(text: unknown): WorkingHours['sessions'] {
  const schedule = readSchedule(text);
  return new Map(
    weekdays.map((day) => [day, sessionsOf(schedule, day).map(({ start, end }) => [minutesOf(start), minutesOf(end)] as const)]),
  );
}

export function workingHours(doctor: DoctorProfileRecord | null, now: Date): WorkingHours {
  const { fasting, season, video } = weeksOf(doctor, now);
  const sessions = readWeek(fasting || season);
  const all = [...sessions.values(), ...readWeek(video).values()].flat();
  const minutes = Number.parseInt(String(doctor?.duration), 10);
  return {
    sessions,
    leaves: (doctor?.holiday ?? []).map(({ start, end }) => ({
      start: readDate(start)?.valueOf() ?? NaN,
      end: readDate(end)?.valueOf() ?? NaN,
    })),
    allDay: doctor?.no_app_time === '1',
    slot: minutes > 0 ? minutes : 30,
    startHour: all.length ? Math.min(...all.map(([start]) => start)) / 60 : 8,
    endHour: all.length ? Math.ceil(Math.max(...all.map(([, end]) => end)) / 60) : 21,
  };
}

const sessionsOn = ({ sessions }: WorkingHours, date: Date) => sessions.get(date.getDay() || 7) ?? [];

/** Whether the doctor doesn't work that day: no session, or an absence over all of them. Where visits have no time, noon counts. */
export function getWorkdays(hours: WorkingHours, day: Date): boolean {
  const sessions = sessionsOn(hours, day);
  if (!sessions.length) return true;
  const from = atMinute(day, hours.allDay ? 720 : Math.min(...sessions.map(([start]) => start))).getTime();
  const to = atMinute(day, hours.allDay ? 720 : Math.max(...sessions.map(([, end]) => end))).getTime();
  return hours.leaves.some(({ start, end }) => start <= from && end >= to);
}

/** Whether the slot that begins then lies outside the doctor's sessions, or its middle in an absence. */
export function intervalDisabled(hours: WorkingHours, slot: Date): boolean {
  const minute = slot.getHours() * 60 + slot.getMinutes();
  const middle = slot.getTime() + hours.slot * 30_000;
  return (
    !sessionsOn(hours, slot).some(([start, end]) => start <= minute && minute < end)
    || hours.leaves.some(({ start, end }) => start < middle && middle < end)
  );
}
