import { atMinutes, DAY, dayStart, minutesOfDay, sameDay, wall } from './clock.ts';
import { clockTime, readClock } from './dates.ts';
import type { Appointment, Doctor, Week } from './entities.ts';
import type { Tables } from './tables.ts';

/** Statuses in which an appointment takes its time. */
const standing = new Set<Appointment['status']>(['requested', 'confirmed', 'done']);
const NOTICE = 60;

/** The practice's week in force on a day. */
export function weekOn(doctor: Doctor, date: Date): Week | undefined {
  const { month } = wall(date);
  if (doctor.ramadan && doctor.weeks.ramadan) return doctor.weeks.ramadan;
  return (month === 7 || month === 8 ? doctor.weeks.summer : undefined) ?? doctor.weeks.winter;
}

/** The sessions that begin on a day as minutes [start, end); one that ends no later than it starts goes on after midnight. */
function sessions(week: Week | undefined, date: Date): [number, number][] {
  return (week?.[wall(date).weekday - 1] ?? []).flatMap((span) => {
    const start = readClock(span?.start);
    const end = readClock(span?.end);
    return start === undefined || end === undefined ? [] : [[start, end <= start ? end + 1440 : end]];
  });
}

/** The sessions of a day and of the evening before, in minutes of this day. */
const sessionsOver = (week: Week | undefined, date: Date): [number, number][] => [
  ...sessions(week, dayStart(date, -1)).map(([start, end]): [number, number] => [start - 1440, end - 1440]),
  ...sessions(week, date),
];

/** Whether the practice is open now; null when the doctor gave no hours. */
export function isOpen(doctor: Doctor, now = new Date()): boolean | null {
  const week = weekOn(doctor, now);
  if (!week) return null;
  return sessionsOver(week, now).some(([start, end]) => minutesOfDay(now) >= start && minutesOfDay(now) < end);
}

/** Every time at which a consultation can begin on a day, taken or not. */
export function timesOn(doctor: Doctor, date: Date, week = weekOn(doctor, date)): Date[] {
  const step = Math.max(5, doctor.minutes);
  const times: Date[] = [];
  for (const [start, end] of sessionsOver(week, date))
    for (let at = start; at < end; at += step) if (at >= 0 && at < 1440) times.push(atMinutes(date, at));
  return times;
}

export function onLeave(world: Tables, doctor: Doctor, at: Date): boolean {
  return world.leaves.find((leave) => leave.doctor === doctor.id && at >= leave.start && at < leave.end) !== undefined;
}

/** Whether a practice can enter an appointment: of a doctor without times, the middle of the day counts. */
export const isAway = (world: Tables, doctor: Doctor, at: Date): boolean =>
  onLeave(world, doctor, doctor.noTimes ? atMinutes(at, 720) : at);

/** Whether an appointment names a day only: a visit to a doctor who receives by queue. */
export const dayOnly = (doctor: Doctor, { video }: Pick<Appointment, 'video'>): boolean => doctor.noTimes && !video;

/** Taken times of a day as "HH:mm", in order: those at which an appointment is held, or would be disturbed. A queue takes none. */
export function takenTimes(world: Tables, doctor: Doctor, date: Date): string[] {
  const taken = new Set<string>();
  const videoMinutes = doctor.telemedMinutes ?? doctor.minutes;
  const offered = [
    ...timesOn(doctor, date).map((at) => ({ at: minutesOfDay(at), minutes: doctor.minutes })),
    ...timesOn(doctor, date, doctor.weeks.telemed).map((at) => ({ at: minutesOfDay(at), minutes: videoMinutes })),
  ];
  for (const appointment of world.appointments.all()) {
    if (
      appointment.doctor !== doctor.id
      || !standing.has(appointment.status)
      || dayOnly(doctor, appointment)
      || !sameDay(appointment.start, date)
    )
      continue;
    const start = minutesOfDay(appointment.start);
    const end = start + appointment.lengths * (appointment.video ? videoMinutes : doctor.minutes);
    taken.add(clockTime(appointment.start));
    for (const { at, minutes } of offered) if (at < end && at + minutes > start) taken.add(clockTime(atMinutes(date, at)));
  }
  return [...taken].sort();
}

/** Whether a patient can ask for this time: the doctor offers it, it is still to come, and nobody has it. */
export function canBook(world: Tables, doctor: Doctor, at: Date, video: boolean, now = new Date()): boolean {
  const times = timesOn(doctor, at, (video && doctor.weeks.telemed) || weekOn(doctor, at));
  if (doctor.noTimes && !video) return at >= dayStart(now) && times.some((time) => !onLeave(world, doctor, time));
  return (
    at > now
    && times.some((time) => time.getTime() === at.getTime())
    && !onLeave(world, doctor, at)
    && !takenTimes(world, doctor, at).includes(clockTime(at))
  );
}

/** The first day from `from` on with a time that a patient can still book; undefined within three months. */
export function nextFreeDay(world: Tables, doctor: Doctor, from: Date, now = new Date()): Date | undefined {
  const limit = now.getTime() + NOTICE * 60_000;
  const first = Math.max(dayStart(from).getTime(), dayStart(now).getTime());
  for (let day = 0; day < 90; day++) {
    const date = dayStart(new Date(first + day * DAY));
    const taken = new Set(takenTimes(world, doctor, date));
    const free = timesOn(doctor, date).some((at) => {
      const early = doctor.noTimes ? date.getTime() < dayStart(now).getTime() : at.getTime() < limit;
      return !early && !taken.has(clockTime(at)) && !onLeave(world, doctor, at);
    });
    if (free) return date;
  }
  return undefined;
}
