import { minutesOf, readSchedule, sessionsOf } from '../doctors/opening-hours';
import type { AccountRecord } from '../records/session';
import type { WorkingDay } from './datepicker/slot-rules';

/** The hours between which a doctor works on any day of the week, in the season's schedule; from 8 to 21 until he has set some. */
export function workingDay(doctor: AccountRecord | null, now: Date): WorkingDay {
  const opening = doctor?.opening && 'winter' in doctor.opening ? doctor.opening : {};
  const summer = now.getMonth() === 6 || now.getMonth() === 7;
  const schedule = readSchedule(doctor?.is_ramadan === 1 ? opening.ramadan : summer ? opening.summer : opening.winter);
  const days = [1, 2, 3, 4, 5, 6, 7].map((day) => sessionsOf(schedule, day)).filter(({ length }) => length);
  if (!days.length) return { startHour: 8, endHour: 21 };
  return {
    startHour: Math.min(...days.map(([first]) => minutesOf(first?.start ?? '') / 60)),
    endHour: Math.round(Math.max(...days.flat().map(({ end }) => minutesOf(end) / 60))),
  };
}
