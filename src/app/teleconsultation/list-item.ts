/*
 * Turns a teleconsultation record into the flat item that the patient's list draws, without
 * changing the record. The shared summary comes first, and the fields after it win where both have
 * one. Texts and colours for the status come from a table, the month's name from the translated
 * section.
 */
import { isoDate, readDate } from '../core/dates';
import type { LanguageService, Section } from '../core/language.service';
import type { TeleconsultListItem, TeleconsultRecord } from '../records/teleconsult';
import { summaryOf } from './summary';
import { isOwed } from './waiting-time';

/**
 * Keys into the translated texts, in calendar order from 0: a date in March gives month 2, so
 * 'Mars'. A changed spelling would miss its text.
 */
const months = ['Janv', 'Fevr', 'Mars', 'Apri', 'May', 'Juin', 'Juil', 'Aout', 'Sept', 'Octo', 'Nove', 'Dece'] as const;

/**
 * A status that isn't here is shown as the server wrote it, without colours; in Arabic its etat is
 * empty.
 */
const states: Readonly<Record<string, { status: string; arabic: string; color: string; bg: string }>> = {
  pending: { status: 'En cours', arabic: 'جاري', color: '#0288D1', bg: '#CCE7F6' },
  confirm: { status: 'Confirmé', arabic: 'مؤكد', color: '#24B338', bg: '#DEF4E1' },
};

export const payColours = (payed: unknown): { colorPay: string; bgPay: string } =>
  isOwed({ payed }) ? { colorPay: '#E81868', bgPay: '#FFE4EF' } : { colorPay: '#088D6A', bgPay: '#D5FFF4' };

/** A record as the patient's list shows it. */
export function listItemOf(
  record: TeleconsultRecord,
  names: Section<'user-agenda'>,
  language: Pick<LanguageService, 'arabic' | 'local'>,
): TeleconsultListItem {
  const { key, duree, antecedents, raison, remarques, files, patient } = record;
  const state = states[record.status];
  const day = readDate(record.datetime);
  const summary = summaryOf(record, language.local);
  return {
    ...summary,
    duree,
    antecedents,
    raison,
    remarques,
    files,
    room: key,
    date: isoDate(day),
    day: day?.date(),
    month: day ? names[months[day.month()] ?? 'Janv'] : '',
    status: state?.status ?? record.status,
    color: state?.color,
    bg: state?.bg,
    ...payColours(summary.payed),
    // The Arabic replies have the patient's own name beside his record.
    name_patient: (language.arabic() && record.name_patient) || patient?.name,
    etat: language.arabic() ? (state?.arabic ?? '') : (state?.status ?? record.status),
  };
}
