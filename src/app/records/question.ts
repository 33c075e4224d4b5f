import type { RecordId } from './teleconsult';

/** Who answers a question, as its card shows him. */
export interface AnsweringDoctor {
  id: string;
  name: string;
  name_ar?: string | null;
  img?: string | null;
  gender?: string;
  speciality?: string;
  speciality_ar?: string | null;
  id_speciality?: RecordId;
}

/** One doctor's answer to a question of the signed-in patient. */
export interface QuestionReply {
  id_reply: RecordId;
  reply: string;
  /** "y" useful, "n" not useful, anything else: not rated yet. */
  is_helpful?: string | null;
  doctor: AnsweringDoctor;
}

/** A question as patients see it: a public one with its answer as text, or their own with the list of its answers. */
export interface QuestionRecord {
  id: string;
  title?: string | null;
  question?: string | null;
  reply?: string | QuestionReply[] | null;
  doctor?: AnsweringDoctor | null;
  /** When it was asked; only on the patient's own. */
  datetime?: string;
  /** Addresses of its pictures; only on the patient's own. */
  attach?: string[];
  /** Only on the answers of followed doctors. */
  i_doctor?: RecordId;
  id_publish?: RecordId;
}

/** A question with the doctor who has answered it. */
export interface AnsweredQuestion extends QuestionRecord {
  doctor: AnsweringDoctor;
}

export interface QuestionCategory {
  id_category: RecordId;
  name: string;
  name_ar?: string;
}

/** The patient as the doctor who answers sees him. */
export interface AskingPatient {
  name?: string | null;
  gender?: string | null;
  country?: string | null;
  location?: string | null;
  height?: string | number | null;
  weight?: string | number | null;
  antecedents?: string | null;
  traitements?: string | null;
}

/** The doctor's own answer to a question. */
export interface OwnReply {
  id_reply: RecordId;
  reply: string;
  is_edited?: number;
  /** 0: for the patient alone. */
  is_publish?: number | string;
}

/** A question as the doctor sees it: with the list of his answers, or with the one text that he has published. */
export interface DoctorQuestionRecord {
  qkey: RecordId;
  /** The publication's own. */
  id?: RecordId;
  title?: string | null;
  question?: string | null;
  status: string;
  replies?: OwnReply[];
  reply?: string;
  covid?: unknown;
  patient?: AskingPatient | null;
}
