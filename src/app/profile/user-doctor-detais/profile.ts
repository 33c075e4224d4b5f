import type { Dayjs } from 'dayjs';
import { readDate } from '../../core/dates';
import { visitTime } from '../../doctors/visit-time';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { RecordId } from '../../records/teleconsult';

/** A language that a doctor speaks. */
export interface DoctorLanguageItem {
  name: string;
  name_ar: string;
  img: string;
}

const known: Readonly<Record<string, readonly [string, string]>> = {
  Français: ['الفرنسية', 'fr'],
  Anglais: ['الانجليزية', 'en'],
  Italien: ['الإيطالية', 'it'],
  Allemand: ['الالمانية', 'ger'],
  Russe: ['الروسية', 'ru'],
  Espagnol: ['الاسبانية', 'sp'],
  Turc: ['التركية', 'tr'],
  Portugais: ['البرتغالية', 'por'],
  Chinois: ['الصينية', 'chine'],
};

/** The languages of a record, with their flags; one that the app doesn't know counts as "other". */
export function languagesOf(languages: string | null | undefined): DoctorLanguageItem[] {
  return (
    languages?.split(',').map((name) => {
      const [name_ar, flag] = Object.hasOwn(known, name.trim()) ? (known[name.trim()] ?? []) : [];
      return { name, name_ar: name_ar ?? 'لغات اخرى', img: `assets/flag/${flag ?? 'tn'}.svg` };
    }) ?? []
  );
}

export function photosOf(photos: readonly string[] | null | undefined): string[] {
  return (photos ?? []).filter((photo) => ['.png', '.jpg', '.jpeg'].some((kind) => photo.includes(kind)));
}

/** Whether patients can book with the doctor in the app. */
export const takesBookings = ({ hours, is_pro, is_online_app, is_active }: DoctorDetailsRecord): boolean =>
  hours != null && is_pro === 1 && is_online_app === 1 && is_active === 1;

/** An appointment of the patient, as far as a profile reads it. */
export interface OwnVisit {
  id_doctor: RecordId;
  date_time: string;
  status: string;
}

/** A visit by queue has no time: it is ahead until its day is over. */
function isAhead({ date_time }: OwnVisit, now: Dayjs): boolean {
  const date = readDate(date_time);
  return !!date && (visitTime(date_time) ? date.isAfter(now) : !date.isBefore(now, 'day'));
}

/** The patient's next visit with a doctor that is asked for or confirmed. */
export function nextVisit(appointments: readonly OwnVisit[], doctor: string, now: Dayjs): OwnVisit | null {
  return (
    appointments
      .filter((visit) => String(visit.id_doctor) === doctor && ['En cours', 'Confirmé'].includes(visit.status) && isAhead(visit, now))
      .sort((one, other) => one.date_time.localeCompare(other.date_time))[0] ?? null
  );
}
