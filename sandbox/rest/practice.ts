import { givenBy, newVideo, patientFile } from '../world/appointments.ts';
import { DAY, dayStart } from '../world/clock.ts';
import { clockTime, isoDay, readClock, readDate } from '../world/dates.ts';
import type { Appointment, Doctor, Patient, Status } from '../world/entities.ts';
import { refund, tellPatient } from '../world/happenings.ts';
import { isAway } from '../world/hours.ts';
import { hasAccount, nameParts } from '../world/patients.ts';
import { type Call, Refusal } from './call.ts';

/** What a practice does with its own appointments, whichever endpoint asks for it. */

export function ownAppointment(call: Call, named: Appointment | undefined): Appointment {
  const doctor = call.doctor('id');
  return call.owned(named, (one) => one.doctor === doctor.id);
}

function refuseLeave(call: Call, doctor: Doctor, start: Date): void {
  if (isAway(call.world, doctor, start)) throw new Refusal(400, 'Falls on the doctor’s leave');
}

/** The start that a form names. A practice may book a time twice, but none of the doctor's leave. */
export function startOf(call: Call, doctor: Doctor, dateField: string, timeField: string): Date {
  const start = readDate(`${call.form.text(dateField)} ${call.form.text(timeField) || '00:00'}`);
  if (!start) throw new Refusal(422, 'No readable date');
  refuseLeave(call, doctor, start);
  return start;
}

/** The appointment that an earlier request has made, when the practice asks again because the reply was lost. */
export const alreadyThere = (
  { world }: Call,
  doctor: Doctor,
  patient: Patient,
  start: Date,
  kind: Appointment['kind'],
): Appointment | undefined =>
  world.appointments.find(
    (one) =>
      one.doctor === doctor.id
      && one.patient === patient.id
      && one.kind === kind
      && one.start.getTime() === start.getTime()
      && ['requested', 'confirmed'].includes(one.status),
  );

/** Gives an appointment to a patient, under the name and number typed for it. */
export function setPatient({ world }: Call, appointment: Appointment, patient: Patient, typed: Partial<Appointment['given']>): void {
  const { video } = appointment;
  const isOther = appointment.patient !== patient.id;
  if (isOther && video) {
    // What the former patient wrote, and the key that he knows, aren't for the new patient.
    const { language, free, feeTnd, feeEur, currency } = video;
    appointment.video = newVideo(world.doctors.at(appointment.doctor), { language, free, feeTnd, feeEur, currency });
  }
  appointment.given = { ...(isOther ? givenBy(patient) : appointment.given), ...typed };
  appointment.patient = patient.id;
  patientFile(world, appointment.doctor, patient.id);
  const { name, phone, country, email, birthDate } = appointment.given;
  if (!hasAccount(world, patient)) {
    Object.assign(patient, {
      ...nameParts(name),
      country,
      phone: phone ?? patient.phone,
      email: email ?? patient.email,
      birthDate: birthDate ?? patient.birthDate,
    });
  }
}

/** Sets the fields that any write may carry. What a form lacks stays as it was. */
export function setDetails({ world, form }: Call, appointment: Appointment, names = { motive: 'motif', lengths: 'appduration' }): void {
  if (form.has('infos')) appointment.info = form.maybe('infos');
  const rows = form.json('instructions');
  if (Array.isArray(rows)) {
    appointment.instructions = rows
      .map((row: { title?: unknown } | null) => (typeof row?.title === 'string' ? row.title : ''))
      .filter((title) => title.trim());
  }
  if (form.has(names.motive)) {
    const motive = world.motives.get(form.text(names.motive));
    appointment.motive = motive?.id ?? null;
    appointment.motiveText = motive || form.text(names.motive) === '0' ? null : form.maybe(names.motive);
  }
  if (form.has(names.lengths)) appointment.lengths = Math.min(4, Math.max(1, Math.trunc(form.number(names.lengths) ?? 1)));
  const language = form.has('rappelsmslang') ? (form.flag('rappelsmslang') ? 'ar' : 'fr') : undefined;
  if (appointment.video && language) appointment.video.language = language;
  const [day, hour] = [form.date('dateremind'), readClock(form.text('timeremind'))];
  if (day && hour !== undefined) {
    const days = Math.round((dayStart(appointment.start).getTime() - dayStart(day).getTime()) / DAY);
    appointment.reminder = {
      days,
      hour: clockTime(new Date(dayStart(day).getTime() + hour * 60_000)),
      language: language ?? appointment.reminder?.language ?? 'fr',
    };
  }
}

export const birthDate = ({ form }: Call): { birthDate?: string } => {
  const date = form.date('naiss');
  return date ? { birthDate: isoDay(date) } : {};
};

const steps = {
  confirm: { from: ['requested'], to: 'confirmed', tells: 'est confirmé pour le' },
  cancel: { from: ['requested', 'confirmed'], to: 'cancelled', tells: 'est annulé. Il était prévu le' },
  complete: { from: ['confirmed'], to: 'done', tells: '' },
  noshow: { from: ['confirmed'], to: 'missed', tells: '' },
  delete: { from: ['requested', 'confirmed', 'done', 'missed', 'cancelled'], to: 'deleted', tells: '' },
} satisfies Record<string, { from: Status[]; to: Status; tells: string }>;

/** The next step of an appointment. False when it has gone another way: its patient may have cancelled meanwhile. */
export function step(call: Call, appointment: Appointment, wish: keyof typeof steps): boolean {
  const { world, form } = call;
  const { from, to, tells }: { from: Status[]; to: Status; tells: string } = steps[wish];
  const before = appointment.status;
  if (before === to) return true;
  if (!from.includes(before)) return false;
  if (wish === 'confirm') refuseLeave(call, world.doctors.at(appointment.doctor), appointment.start);
  appointment.status = to;
  if (to === 'deleted') appointment.deleted = { by: world.nameOf(call.session().login), at: new Date() };
  if ((to === 'cancelled' || to === 'deleted') && ['requested', 'confirmed'].includes(before)) refund(world, appointment);
  if (tells && form.text('send_sms') !== '0') tellPatient(world, appointment, tells);
  return true;
}
