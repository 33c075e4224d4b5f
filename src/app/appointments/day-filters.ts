import { phoneDigits, plainLetters } from '../core/letters';
import type { AgendaDay, AgendaEvent, PatientRecord } from '../records/agenda';
import { states } from './rdv-states';

/** New days with only the events that are kept, and no empty day. The days given stay whole. */
function keep(days: readonly AgendaDay[], kept: (event: AgendaEvent) => boolean): AgendaDay[] {
  return days.map(({ day, event }) => ({ day, event: event.filter(kept) })).filter(({ event }) => event.length > 0);
}

const has = (text: string | null | undefined, part: string | null | undefined) =>
  !!text?.toLowerCase().includes((part ?? '').toLowerCase());

/** The options of the planning list's filter; all days but the deleted ones come from the same list. */
export const planningFilters = [
  { value: 'Tous', text: 'Tous' },
  { value: 'true', text: 'Vantu' },
  { value: 'false', text: 'Par Médecin' },
  ...Object.entries(states).flatMap(([value, { text, filter }]) => (filter ? [{ value, text }] : [])),
];
/** The filters that only doctors with teleconsultations see. */
export const videoFilters = ['Téléconsultation', 'Impayée', 'Payée'].map((value) => ({ value, text: value }));

export function filterDays(days: readonly AgendaDay[], option: string): AgendaDay[] {
  return keep(
    days,
    ({ type, online, telemed, payed }) =>
      (telemed && (option === 'Téléconsultation' || (option === 'Impayée' && payed === 0) || (option === 'Payée' && payed !== 0)))
      || option.includes(type)
      || option.includes(String(online)),
  );
}

/** A date as people type it, its day and month in two digits; null when the term is none. */
function dateTerm(term: string): string | null {
  const parts = term.length > 4 && /^(\d{1,2})\/(\d{1,2})(?:\/(\d{1,4}))?\/?$/.exec(term);
  if (!parts) return null;
  const [, day = '', month = '', year] = parts;
  const [d, m, y] = [Number(day), Number(month), Number(year ?? 2024)];
  if (m < 1 || m > 12 || d < 1 || d > new Date(y, m, 0).getDate()) return null;
  return [day.padStart(2, '0'), month.padStart(2, '0'), ...(year ? [year] : [])].join('/');
}

/** The days with this date; for any other term, those whose patients have all its words in their name or phone number, accents or not. */
export function searchDays(days: readonly AgendaDay[], term: string): AgendaDay[] {
  const typed = plainLetters(term);
  const date = dateTerm(typed);
  if (date) return days.filter(({ day }) => day.includes(date));
  const words = typed.split(/\s+/);
  return keep(days, ({ patient }) => {
    const known = plainLetters(`${patient.name ?? ''} ${patient.phone ?? ''}`);
    return words.every((word) => known.includes(word));
  });
}

/** One patient's appointments, found by name, and by phone number too where both phones are known. */
export function daysOfPatient(days: readonly AgendaDay[], { name, phone }: Pick<PatientRecord, 'name' | 'phone'>): AgendaDay[] {
  return keep(days, ({ patient }) => has(patient.name, name) && (!patient.phone || has(patient.phone, phone)));
}

/** All that the agenda holds of the patient with this phone number; nothing for a patient without one. */
export function historyOf(days: readonly AgendaDay[], phone: string | null | undefined): AgendaDay[] {
  const digits = phoneDigits(phone);
  return digits ? keep(days, ({ patient }) => phoneDigits(patient.phone) === digits) : [];
}
