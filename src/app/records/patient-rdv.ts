/** One of a patient's appointments: a visit at the practice, or a teleconsultation. */
export interface PatientRdvRecord {
  /** A teleconsultation's own begins with "TC". */
  id_appointment: string;
  id_doctor: string;
  doctor: string;
  doctor_ar?: string | null;
  speciality: string;
  speciality_ar?: string | null;
  image?: string | null;
  /** "YYYY-MM-DD HH:mm", wall-clock time. */
  date_time: string;
  /** 0 requested, 1 confirmed, 2 done, 3 deleted, 4 cancelled, 5 expired. */
  status_id: number;
  status?: string;
  /** Only a teleconsultation has a key, and what follows. */
  key?: string;
  payed?: number;
  patient?: { name: string };
}
