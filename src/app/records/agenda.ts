import type { RecordId } from './teleconsult';

/** The practice's record of a patient: in the list of its patients, and in an appointment as it was given for that one. */
export interface PatientRecord {
  /** "998" is somebody not yet on file; who was typed in while booking may have none. */
  id?: string | null;
  /** The full name. */
  name: string | null;
  /** In national form. */
  phone: string | null;
  phone2?: string | null;
  email?: string | null;
  /** Of the phone number, in lower case as a rule. */
  country?: string | null;
  /** The town. */
  location?: string | null;
  /** The number of the practice's own file. */
  code?: string | null;
  naiss?: string | null;
}

/** What choosing a patient ends with. */
export interface PatientChoice {
  action: boolean;
  patient: PatientRecord | null;
}

/** Which of Google's events is which appointment. */
export interface GoogleEventLink {
  id_appointment: string;
  id_google: string;
}

export type RdvStatus = 'En cours' | 'Confirmé' | 'Expiré' | 'Annulé' | 'Effectué' | 'Noshow' | 'Supprimé';

/** An appointment as the server sends it to the practice. */
export interface RdvRecord {
  /** "TC" and a number for a teleconsultation. */
  id_appointment: RecordId;
  /** "YYYY-MM-DD HH:mm" on the practice's clock. */
  date_time: string;
  /** How many consultations long. */
  duration?: string | null;
  status: RdvStatus;
  telemed: number;
  /** 0 unpaid, 1 paid, 2 free. */
  paid: number;
  /** Booked by the patient. */
  online?: boolean;
  /** The day on which the reminder goes out, and its time. */
  date_notified?: string | null;
  time_notified?: string | null;
  /** 1: in Arabic. */
  rappelsmslang?: number;
  date_insert?: string;
  telekey?: string;
  infos?: string | null;
  instructions?: string[] | null;
  motif?: string | number | null;
  /** Copied into the doctor's Google calendar, under this id. */
  google?: unknown;
  googleid?: unknown;
  teleprice?: number | string | null;
  teleprice_euro?: number | string | null;
  /** 788: dinars, 978: euros. */
  telecurrency?: string | number;
  /** Who deleted it, and when. */
  remove?: { by: string; date: string };
  patient: PatientRecord;
}

/** An appointment as the agenda shows it. All screens share the same object: never change one in place (only the editor names another patient, while it is open). */
export interface AgendaEvent {
  id_appointment: string;
  name: string | null;
  startTime: Date;
  endTime: Date;
  date_insert?: string;
  /** "Jour -1 à 19h", or nothing. */
  remind: string;
  remindSmslang?: number;
  type: RdvStatus;
  online?: boolean;
  telemed: boolean;
  telekey?: string;
  patient: PatientRecord;
  payed: number;
  duration: number;
  infos: string | null;
  google?: unknown;
  googleid?: unknown;
  /** "0" and null: none. */
  motif: string | number | null;
  instructions: string[];
  /** A day without a time, from midnight to midnight: a visit where patients are received by queue. */
  allDay: boolean;
  teleprice?: number | string | null;
  teleprice_euro?: number | string | null;
  currency?: string | number;
  removeby?: { by: string; date: string };
}

/** What the agenda shows at once. */
export type AgendaMode = 'Jour' | 'Semaines' | 'Mois' | 'Planning';

/** One day's appointments, the earliest first. */
export interface AgendaDay {
  /** "DD/MM/YYYY" */
  day: string;
  event: AgendaEvent[];
}
