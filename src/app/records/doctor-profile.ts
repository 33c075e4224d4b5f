import type { HolidaySpan, SubstituteRecord } from './doctor-details';

/** What a doctor does; switched off (0), patients don't see it. */
export interface ActRecord {
  id: string | number;
  name: string;
  active: number;
}

/** The weeks that a doctor sets: one for each season of the practice, and one for his teleconsultations. */
export type Season = 'ramadan' | 'summer' | 'winter' | 'telemed';

/** A doctor's own account record; a secretary has that of her doctor. Numbers and texts are compared strictly: each field keeps its kind. */
export interface DoctorProfileRecord {
  id_doctor?: string;
  /** The title before his name. */
  type?: string;
  firstname?: string;
  lastname?: string;
  firstname_ar?: string | null;
  lastname_ar?: string | null;
  diploma?: string | null;
  diploma_ar?: string | null;
  speciality?: { id_speciality: string | number; title: string } | null;
  image?: string | null;
  /** The pictures of his practice. */
  photos?: readonly string[] | null;
  location?: {
    address?: string | null;
    address_ar?: string | null;
    state?: { id_location: string | number; name?: string } | null;
    city?: { id_location: string | number } | null;
  } | null;
  /** His country. */
  pays_doc?: string | null;
  /** Two numbers each, with a "/" between them. */
  phone?: string | null;
  mobile?: string | null;
  /** "1", or nothing: home visits, free times shown to patients, their bookings confirmed by themselves, appointments without times. */
  homevisit?: string | null;
  share_availability?: string | null;
  auto_confirm_app?: string | null;
  no_app_time?: string | null;
  /** Codes of payment means: "ES,CQ,CB". */
  method?: string | null;
  /** 1: takes the public health insurance. */
  cnam?: number | null;
  /** Minutes of a consultation. */
  duration?: string | number | null;
  acts?: readonly ActRecord[] | null;
  /** The reasons that he lets patients and himself choose. */
  motifs?: readonly { id: string | number; title: string }[] | null;
  /** Who stands in for him. */
  substitutes?: readonly SubstituteRecord[] | null;
  /** His absences. */
  holiday?: readonly HolidaySpan[] | null;
  /** Each week as a JSON text; an empty list until one was set. */
  opening?: Partial<Record<Season, string | null>> | readonly never[];
  /** 1: his hours of the month of fasting are in force. */
  is_ramadan?: number;
  /** 1: he offers teleconsultations. */
  has_telemed?: number;
  /** Their fee in dinars and in euros, and their minutes. */
  price_telemed?: string | number | null;
  price_telemed_euro?: string | number | null;
  duration_telemed?: string | number | null;
  /** His bank account: the digits of a Tunisian one, or an IBAN; null or "null" for none. */
  rib?: string | null;
  /** 0: his phone line is off. Else the ids of those who take its calls, "4,17". */
  has_call?: number;
  receivers_call?: string | null;
  /** Null: he has never turned the follow service on. */
  is_vantu_link?: string | null;
  /** "1": he answers patients' questions. */
  is_mreply?: string | null;
  /** What the server knows of his first day and of his phone. */
  register_date?: string;
  version_os?: string;
}
