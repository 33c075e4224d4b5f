/** An id as the server sends it: a number in some replies, a text in others. Compare `String(id)`. */
export type RecordId = number | string;

/** The patient of a teleconsultation. */
export interface TeleconsultPatient {
  id_patient: RecordId;
  name: string;
  phone: string | null;
  email?: string | null;
  birthdate?: string | null;
  id_login?: RecordId;
}

export interface TeleconsultDocumentEntry {
  name: string;
  src: string;
}

/** Documents that the doctor sends with a teleconsultation, as his phone keeps them until the patient has been told. */
export interface SentDocuments {
  id: RecordId;
  /** The patient's login; empty without one. */
  to: string;
  /** What the server may not have yet. */
  documents: readonly TeleconsultDocumentEntry[];
  /** The messages about documents of this teleconsultation that were there before; left out until they are known. */
  before?: readonly string[];
}

/** One teleconsultation, as the server sends it in its replies and in the waiting room's events. */
export interface TeleconsultRecord {
  id: RecordId;
  id_doctor: RecordId;
  id_login_doctor?: RecordId;
  id_login_patient?: RecordId;
  /** What the patient types or follows to join. */
  key: string;
  code?: string;
  /** The video room's name; it comes with the waiting room's events. */
  jitsi?: string;
  /** The join link that the doctor shares. */
  firebase?: string;
  /** "YYYY-MM-DD HH:mm", wall-clock time. */
  datetime: string;
  status: string;
  /** 0 owed, 1 settled, 2 free. */
  payed: 0 | 1 | 2;
  /** 978 is euros, anything else dinars. */
  currency?: RecordId;
  price_telemed?: RecordId | null;
  price_telemed_euro?: RecordId | null;
  type_paiement?: 'P' | 'F';
  doctor: string;
  doctor_ar?: string;
  speciality?: string;
  speciality_ar?: string;
  image?: string | null;
  patient: TeleconsultPatient;
  name_patient?: string;
  /** The minutes it lasted; null or 0 until it has taken place. */
  duree?: RecordId | null;
  /** Set here when the doctor's phone tells that the doctor has closed the consultation: the server's record says so later. */
  closed?: true;
  antecedents?: string | null;
  raison?: string | null;
  remarques?: string | null;
  /** Both sides' documents in a detail reply; elsewhere in several shapes. */
  files?: unknown;
  report?: string | null;
  /** The unread mark of the doctor's waiting list. */
  has_msg?: 0 | 1;
  /** The mark of a patient who is in the video room. */
  in_call?: 0 | 1;
}

/** A teleconsultation in which the doctor has talked, as his phone keeps it. */
export interface HeldConsultation {
  id: RecordId;
  patient: Pick<TeleconsultPatient, 'id_patient' | 'id_login' | 'name'>;
  /** The minutes that the server had before. */
  duree?: RecordId | null;
  /** Milliseconds in the video room: after an interruption they add up. */
  talked: number;
  /** The doctor hasn't said yet whether it is over. */
  asks: boolean;
}

/** A teleconsultation as the patient's screens show it. A screen that lends one to a panel finds there what was changed. */
export interface TeleconsultListItem {
  id: RecordId;
  id_doctor: RecordId;
  dr?: string;
  specialite?: string;
  image?: string | null;
  /** "YYYY-MM-DD" in the list, "DD/MM/YYYY" on a card. */
  date?: string;
  /** "HH:mm" */
  time?: string;
  /** The day of the month and the month's name. */
  day?: number;
  month?: string;
  /** The word to show, and the French one. */
  etat?: string;
  status?: string;
  color?: string;
  bg?: string;
  payed?: 0 | 1 | 2;
  colorPay?: string;
  bgPay?: string;
  type_paiement?: 'P' | 'F';
  currency?: RecordId;
  /** The fee in dinars and in euros; null where the doctor has none. */
  prix?: RecordId | null;
  prix_euro?: RecordId | null;
  /** The key with which the patient joins. */
  room?: string;
  name_patient?: string;
  duree?: RecordId | null;
  antecedents?: string | null;
  raison?: string | null;
  remarques?: string | null;
  files?: unknown;
}

/** The patient's current teleconsultation, as the phone keeps it. */
export interface TelemedSession {
  telekey: string;
  /** The name that the patient gave. */
  name: string;
  code?: string;
  /** The `TeleconsultRecord` as JSON text. */
  data: string;
}

/** What a patient notes for his teleconsultations. */
export interface PatientForm {
  lname: string;
  fname: string;
  age: number;
  sexe: 'men' | 'women' | 'other';
  /** Civil status: "1" single, "2" married, "0" divorced. */
  cs: '0' | '1' | '2';
  /** The reason for the consultation. */
  rc: string;
  /** Medical history. */
  ma: string;
  remarque: string;
}
