import { readDate } from '../../core/dates';
import { grouped } from '../../core/lists';
import type { RecordId } from '../../records/teleconsult';

/** An appointment that came with a call to the practice's phone. */
export interface AnsweringAppointmentRecord {
  id_appointment: RecordId;
  /** Missing while the appointment waits for the practice's answer. */
  is_confirm?: unknown;
  appname: string;
  date_time: string;
}

/** A call to the practice's own phone, as the companion app on it reports it. */
export interface AnsweringCallRecord {
  id: RecordId;
  caller?: string | null;
  date: string;
  /** The phone that was rung. */
  device?: string | null;
  /** "1": the caller got a text message. */
  received: string;
  /** "0": nobody has called back yet. */
  recalled: string;
  appointments?: AnsweringAppointmentRecord[] | null;
}

/** Calls under their days, the newest first, in whatever order the pages came; a call that came with two pages stands there once. */
export function callDays(calls: readonly AnsweringCallRecord[]): { day: string; calls: AnsweringCallRecord[] }[] {
  const each = new Map(calls.map((call) => [call.id, call])).values();
  const sorted = [...each].sort((one, other) => (readDate(other.date)?.valueOf() ?? 0) - (readDate(one.date)?.valueOf() ?? 0));
  return [...grouped(sorted, ({ date }) => date.slice(0, 10))].map(([day, ofDay]) => ({ day, calls: ofDay }));
}
