import type { DoctorDetailsRecord } from './doctor-details';
import type { MotifRecord } from './motif';

/** A booking that was begun: first the doctor, the day and the time; once a code is on its way, all that the booking needs. */
export interface BookingDraft {
  doctor: DoctorDetailsRecord;
  /** "DD-MM-YYYY"; an older release left an ISO time. */
  date: string;
  /** "HH:mm"; "00:00" when the doctor receives by queue. */
  time: string;
  /** Present once a code was asked for. It says nothing about the code. */
  verif?: unknown;
  phone?: string;
  /** The country of the phone number. */
  pays?: string;
  email?: string;
  /** Only after a patient's booking call without an answer: whether his list holds the appointment. */
  listed?: 'unknown' | 'yes' | 'no';
  /** The code went to the phone; otherwise to the e-mail address. */
  tun?: boolean;
  /** 1: a teleconsultation; older releases left it out until a code was asked for. */
  telemed?: number;
  name?: string;
  for?: null;
  motif?: MotifRecord | null;
}
