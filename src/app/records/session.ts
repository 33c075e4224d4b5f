import type { SubstituteRecord } from './doctor-details';

/** Who is signed in. A member that the role does not have is an empty text. */
export interface SessionIdentity {
  id_login: string;
  id_token: string;
  id_patient: string;
  /** A secretary carries the id of the doctor she works for. */
  id_doctor: string;
  id_secretary: string;
}

export interface SessionToken {
  data: SessionIdentity;
}

/** The account record of the signed-in user, as far as the whole app reads it; each role's screens know more members. */
export interface AccountRecord {
  id?: string;
  id_patient?: string;
  image?: string | null;
  type?: string;
  firstname?: string;
  lastname?: string;
  /** A patient's family name, given name, e-mail and phone. */
  name?: string;
  lname?: string | null;
  email?: string | null;
  phone?: string | null;
  /** A patient's: "H" or "F". */
  gender?: string | null;
  /** "YYYY-MM-DD" once it was edited. */
  birthdate?: string | null;
  /** A patient's address. */
  location?: string | null;
  /** Ids of a patient's governorate and delegation. */
  pat_gouvernorat?: string | number | null;
  pat_delegation?: string | number | null;
  id_doctor?: string;
  /** A doctor's weekly hours, each a JSON text; an empty list until he has set some. */
  opening?: { winter?: string | null; summer?: string | null; ramadan?: string | null; telemed?: string | null } | readonly never[];
  /** 1: his hours of the month of fasting are in force. */
  is_ramadan?: number;
  /** A doctor's. */
  speciality?: { id_speciality?: string; title?: string } | null;
  /** "1": the doctor answers patients' questions. */
  is_mreply?: string | null;
  /** A doctor's country. */
  pays_doc?: string | null;
  /** Minutes of a consultation. */
  duration?: string | number | null;
  /** "1": he takes appointments without times. */
  no_app_time?: string | null;
  /** Null: he has never turned the follow service on. */
  is_vantu_link?: string | null;
  /** 1: he offers teleconsultations. */
  has_telemed?: number;
  /** Their fee in dinars and in euros, and their minutes. */
  price_telemed?: string | number | null;
  price_telemed_euro?: string | number | null;
  duration_telemed?: string | number | null;
  /** 0: his phone line is off. Else the ids of those who take its calls, "4,17". */
  has_call?: number;
  receivers_call?: string | null;
  /** A doctor's bank account: the digits of a Tunisian one, or an IBAN; null or "null" for none. */
  rib?: string | null;
  /** The pictures of his practice, and who stands in for him. */
  photos?: readonly string[] | null;
  substitutes?: readonly SubstituteRecord[] | null;
  /** His absences. */
  holiday?: readonly { start: string; end: string }[] | null;
  /** The reasons that he lets patients and himself choose. */
  motifs?: readonly { id: string | number; title: string }[] | null;
}

/** Where to go after a log-in that a screen asked for. */
export interface LoginReturn {
  from?: string;
  route?: string;
  room?: string;
  quest?: string;
  doctor?: string;
  source?: string;
  /** Becomes the patient's with the doctor whom he follows. */
  appointment?: string;
  /** Leads on to what was tapped before the log-in. */
  lead?: () => Promise<unknown>;
}

/** A lock code as the phone keeps it: the digits themselves are nowhere. */
export interface LockCode {
  salt: string;
  hash: string;
  rounds: number;
}
