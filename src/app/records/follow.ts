export interface FollowEvent {
  doctor: string;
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
  /** The patient's next appointments with this doctor. */
  appointments?: { date_time: string }[] | null;
}
