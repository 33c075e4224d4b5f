export type AgendaMode = 'Jour' | 'Semaines' | 'Mois' | 'Planning';

export interface FollowEvent {
  doctor: string;
}

/** A message that arrived while the app is open. */
export interface ChatBanner {
  /** The sender's log-in. */
  id: string;
  name: string;
  txt: string;
  img?: string;
  speciality?: string;
}

/** A doctor whom the patient follows. */
export interface FollowRecord {
  id_doctor: string;
  id_speciality?: string;
  firstname?: string;
  lastname?: string;
  firstname_ar?: string;
  lastname_ar?: string;
  title?: string;
  title_ar?: string;
  gender?: string;
  photo?: string | null;
  phone?: string | null;
  id_login?: string;
  speciality?: string;
  speciality_ar?: string;
  is_featured?: string | null;
  /** 1: offers video consultations. */
  has_telemed?: number;
  mute?: string;
  /** The patient's next appointments with him. */
  appointments?: { date_time: string }[] | null;
}
