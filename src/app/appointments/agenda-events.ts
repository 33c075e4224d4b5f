import { daysBetween, midnight, slashDate } from '../core/dates';
import { listOf, phoneText } from '../core/form';
import { grouped } from '../core/lists';
import type { AgendaDay, AgendaEvent, PatientRecord, RdvRecord } from '../records/agenda';

/** What of the doctor's record shapes the events of the agenda. */
export interface AgendaSettings {
  /** Minutes of a consultation; null until the doctor has set the working hours. */
  ConsultationDur: number | null;
  /** The practice receives by queue: a visit has a day and no time. */
  allDay: boolean;
}

/** Whether an appointment can still take place: until its time, or all day long where it has none. */
export const isToCome = ({ startTime, endTime, allDay }: AgendaEvent, now: Date) => (allDay ? endTime : startTime) >= now;

/** "2026-12-23 09:05", or the day alone. Several thousand at a time: the date library, and even a pattern, takes too long on a slow phone. */
function readMoment(text: string | null | undefined): Date | null {
  if (!text) return null;
  const part = (from: number, to: number) => Number(text.slice(from, to));
  const date = new Date(part(0, 4), part(5, 7) - 1, part(8, 10), part(11, 13), part(14, 16));
  return Number.isNaN(date.getTime()) ? null : date;
}

function reminder(start: Date, { date_notified, time_notified }: RdvRecord): string {
  const day = readMoment(date_notified);
  return day ? `Jour -${daysBetween(day, start)} à ${(time_notified ?? '').slice(0, 2)}h` : '';
}

/** The phone number may come as a number, or not at all. Only then is the patient copied: thousands of copies take a slow phone long. */
function patientOf({ patient }: RdvRecord): PatientRecord {
  const phone = phoneText(patient?.phone ?? null);
  return patient && patient.phone === phone ? patient : { ...(patient ?? { name: null }), phone };
}

function toEvent(record: RdvRecord, start: Date, settings: AgendaSettings): AgendaEvent {
  const telemed = record.telemed !== 0;
  // A teleconsultation has its hour in every practice.
  const allDay = settings.allDay && !telemed;
  const startTime = allDay ? midnight(start) : start;
  const duration = Number.parseInt(record.duration || '1', 10) || 1;
  const patient = patientOf(record);
  const event: AgendaEvent = {
    // Pushes and notifications give an appointment's number as a text.
    id_appointment: String(record.id_appointment),
    name: patient.name,
    startTime,
    endTime: allDay ? midnight(start, 1) : new Date(start.getTime() + duration * (settings.ConsultationDur ?? 0) * 60_000),
    date_insert: record.date_insert,
    remind: record.date_notified ? reminder(start, record) : '',
    remindSmslang: record.rappelsmslang,
    type: record.status,
    online: record.online,
    telemed,
    telekey: record.telekey,
    patient,
    payed: record.paid,
    duration,
    infos: record.infos ?? null,
    google: record.google,
    googleid: record.googleid,
    motif: record.motif ?? null,
    instructions: Array.isArray(record.instructions) ? record.instructions : [],
    allDay,
  };
  if (record.telemed === 1)
    Object.assign(event, { teleprice: record.teleprice, teleprice_euro: record.teleprice_euro, currency: record.telecurrency });
  if (record.status === 'Supprimé') event.removeby = record.remove;
  return event;
}

/** The events of a reply in its order, the deleted ones apart. A record without a readable date is left out. */
export function prepareEventData(
  records: readonly RdvRecord[],
  settings: AgendaSettings,
): { events: AgendaEvent[]; deleted: AgendaEvent[] } {
  const events: AgendaEvent[] = [];
  const deleted: AgendaEvent[] = [];
  for (const record of listOf<RdvRecord>(records)) {
    const start = readMoment(record.date_time);
    if (start) (record.status === 'Supprimé' ? deleted : events).push(toEvent(record, start, settings));
  }
  return { events, deleted };
}

/** The events that wait for the doctor's answer and can still take place, in the order given. */
export function pendingEvents(events: readonly AgendaEvent[], now: Date): AgendaEvent[] {
  return events.filter((event) => event.type === 'En cours' && isToCome(event, now));
}

export function latestEventsFirst(events: readonly AgendaEvent[]): AgendaEvent[] {
  return [...events].sort((a, b) => b.startTime.getTime() - a.startTime.getTime());
}

/** The events by day: the latest day first, in each day the earliest event first. */
export function Generaterdvbydate(events: readonly AgendaEvent[]): AgendaDay[] {
  const days = grouped(latestEventsFirst(events), ({ startTime }) => midnight(startTime).getTime());
  return [...days].map(([day, event]) => ({ day: slashDate(new Date(day)), event: event.reverse() }));
}
