import type { Dayjs } from 'dayjs';
import { isoDate } from '../../core/dates';
import type { Section } from '../../core/language.service';
import { plainLetters } from '../../core/letters';
import { Filter } from '../../core/lists';
import type { RecordId, TeleconsultListItem, TeleconsultRecord } from '../../records/teleconsult';
import { isClosed, isSettled } from '../waiting-time';

export interface FilterChip {
  name: string;
  value: RecordId | undefined;
  /** The member of an item that it looks at. For `date` the value counts the days from today. */
  type: 'etat' | 'date' | 'payed' | 'id_doctor';
}

/** The chips above the list: its states, today and tomorrow, what is paid, and each doctor once. */
export function initFilters(records: readonly TeleconsultRecord[], names: Section<'user-agenda'>): FilterChip[] {
  const doctors = new Map(
    records.map(({ id_doctor, doctor }) => [String(id_doctor), { name: doctor, value: id_doctor, type: 'id_doctor' as const }]),
  );
  return [
    { name: names.Encours, value: names.Encours, type: 'etat' },
    { name: names.Confirme, value: names.Confirme, type: 'etat' },
    { name: names.today, value: 0, type: 'date' },
    { name: names.tomorrow, value: 1, type: 'date' },
    { name: names.Paye, value: 1, type: 'payed' },
    { name: names.Impaye, value: 0, type: 'payed' },
    ...doctors.values(),
  ];
}

/** What passes the ticked chips: one of each kind that has any. Free ones are as good as paid. */
export function withChips(items: readonly TeleconsultListItem[], chips: readonly FilterChip[], today: Dayjs): TeleconsultListItem[] {
  const allowed = ({ type, value }: FilterChip) => {
    if (type === 'date') return [isoDate(today.add(Number(value), 'day'))];
    return type === 'payed' && value === 1 ? [1, 2] : [value];
  };
  return Filter(items, Object.fromEntries(chips.map(({ type }) => [type, chips.filter((chip) => chip.type === type).flatMap(allowed)])));
}

/** The teleconsultations whose doctor's name or speciality holds the text. */
export function withText(items: readonly TeleconsultListItem[], text: string): TeleconsultListItem[] {
  const wanted = plainLetters(text.trim());
  return items.filter(({ dr, specialite }) => [dr, specialite].some((name) => plainLetters(name ?? '').includes(wanted)));
}

/** The teleconsultations that are still to be held come first, the nearest on top; the others are history. */
export function splitByDay(
  items: readonly TeleconsultListItem[],
  today: string,
): { coming: TeleconsultListItem[]; past: TeleconsultListItem[] } {
  const isComing = (item: TeleconsultListItem) => (item.date ?? '') >= today && !isClosed(item);
  return {
    coming: items.filter(isComing).sort((one, other) => (one.date ?? '').localeCompare(other.date ?? '')),
    past: items.filter((item) => !isComing(item)),
  };
}

/** The doctor's waiting room is open to those who have a confirmed and paid appointment today or later: also after a call that has broken off. */
export const VerifWaitingRoom = (item: TeleconsultListItem, today: string): boolean =>
  item.status === 'Confirmé' && isSettled(item) && (item.date ?? '') >= today;
