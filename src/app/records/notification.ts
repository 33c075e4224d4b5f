import type { RecordId } from './teleconsult';

/** What a patient is told: the `content` is JSON text of a `NoticeContent`. */
export interface PatientNotificationRecord {
  id_notification: string;
  i_login: string;
  /** "0": not seen yet. */
  is_viewed: string | number;
  type: string;
  content: string;
}

export interface NoticeContent {
  /** The appointment, the question, or the sender's log-in. */
  id?: string | number;
  sender?: string;
  /** "DD-MM-YYYY HH:mm:ss" */
  date?: string;
  /** "null" stands for a message without words. */
  content?: string;
  img?: string;
}

/** A patient's request, as the practice is told of it. */
export interface DoctorNotificationRecord {
  id: string;
  /** "DD/MM/YYYY HH:mm" */
  date: string | null;
  calendar: {
    id_app: RecordId;
    /** "YYYY-MM-DD HH:mm" */
    date: string | null;
    patient: string | null;
  };
}

/** What the platform's technical support has to say. An empty text is none. */
export interface SupportMessage {
  title?: string;
  text?: string;
  image?: string;
  link?: string;
  link_button?: string;
  /** The link is a video's. */
  video?: boolean;
}
