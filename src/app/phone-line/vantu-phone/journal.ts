import { arrowDownOutline, arrowRedoOutline, refreshOutline } from 'ionicons/icons';
import { practiceTime, readDate } from '../../core/dates';
import type { RecordId } from '../../records/teleconsult';

/** A call over the phone line, as the practice's journal has it. */
export interface PhoneCallRecord {
  id_caller: RecordId;
  name_caller?: string | null;
  phone_patient?: string | null;
  /** "YYYY-MM-DD" and "HH:mm:ss" */
  date_start: string;
  time_start: string;
  /** "0": it took place; "1": missed; "-1": the doctor was away, and the patient asks to be called back. */
  missed: string;
  /** Whole minutes. */
  duration?: string | null;
}

export interface CallDayGroup {
  date: string;
  data: PhoneCallRecord[];
}

const tabs = {
  allCalls: () => true,
  calls: ({ missed }: PhoneCallRecord) => missed === '0',
  missed: ({ missed }: PhoneCallRecord) => missed !== '0',
};
export type JournalTab = keyof typeof tabs;

const newest = (one: string, other: string) => (one < other ? 1 : one > other ? -1 : 0);

/** The newest first; two of the same second stay as they came. */
export function ofTab(calls: readonly PhoneCallRecord[], tab: JournalTab): PhoneCallRecord[] {
  return calls
    .filter(tabs[tab])
    .sort((one, other) => newest(`${one.date_start} ${one.time_start}`, `${other.date_start} ${other.time_start}`));
}

/** Sorted calls under their days. */
export function byDay(calls: readonly PhoneCallRecord[]): CallDayGroup[] {
  const days: CallDayGroup[] = [];
  for (const call of calls) {
    const last = days.at(-1);
    if (last?.date === call.date_start) last.data.push(call);
    else days.push({ date: call.date_start, data: [call] });
  }
  return days;
}

/** "Aujourd'hui", "Hier", or the weekday and the date: in French, as all of the journal. */
export function dayName(date: string, today = practiceTime()): string {
  const day = readDate(date);
  if (!day) return date;
  const passed = today.startOf('day').diff(day.startOf('day'), 'day');
  return passed === 0 ? "Aujourd'hui" : passed === 1 ? 'Hier' : day.locale('fr').format('ddd DD/MM');
}

export const hourOf = (time: string): string => time.split(':').slice(0, 2).join(':');

/** The sign of a call: taken, missed, or asked to be called back. */
export function signOf({ missed }: PhoneCallRecord): string {
  if (missed === '-1') return refreshOutline;
  return missed === '0' ? arrowDownOutline : arrowRedoOutline;
}

/** How a call ended, in a caller's history. */
export function outcomeOf({ missed, duration }: PhoneCallRecord): string {
  if (missed === '-1') return 'Demande de rappel';
  return missed === '1' ? 'Appel manquant' : `Appel entrant, ${duration ?? '0'} min`;
}
