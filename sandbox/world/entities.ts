import type { Row } from './table.ts';

/** A text in French and in Arabic. */
export interface Both {
  fr: string;
  ar: string;
}

export type Role = 'patient' | 'doctor' | 'secretary';

export interface Login extends Row {
  role: Role;
  email: string | null;
  phone: string | null;
  /** Null when only an outside account, or nothing, opens the login. */
  password: string | null;
  /** "google:123" */
  social: string[];
}

export interface Session extends Row {
  login: number;
  /** The whole text that the app sends back in a header and as `jwt`. */
  token: string;
  idToken: string;
  ip: string | null;
  device: string | null;
  ended: boolean;
}

export interface PushDevice extends Row {
  token: string;
  login: number | null;
  version: string | null;
  topics: string[];
}

export interface OneTimeCode extends Row {
  purpose: 'booking' | 'telemed' | 'password';
  /** The phone number, the e-mail address or the login's id that the code belongs to. */
  owner: string;
  digits: string;
  ticket: string;
  expires: Date;
  tries: number;
  confirmed: boolean;
}

export interface Patient extends Row {
  login: number;
  name: string;
  givenName: string;
  gender: 'H' | 'F' | null;
  /** YYYY-MM-DD */
  birthDate: string | null;
  phone: string | null;
  country: string;
  email: string | null;
  address: string | null;
  governorate: number | null;
  delegation: number | null;
}

export interface Secretary extends Row {
  login: number;
  doctor: number;
  name: string;
}

export interface PatientFile extends Row {
  doctor: number;
  patient: number;
  code: string | null;
}

export interface Location extends Row {
  name: Both;
  country: string;
  /** Null for a governorate. */
  parent: number | null;
  lat: number;
  lng: number;
}

export interface Speciality extends Row {
  name: Both;
}

export interface Act extends Row {
  name: Both;
  speciality: number;
}

export interface Motive extends Row {
  name: Both;
  speciality: number;
}

/** "08:00" to "12:00"; "24:00" ends a day. */
export interface Span {
  start: string;
  end: string;
}

/** Monday first; each day has one or two spans, null for none. */
export type Week = [Span | null, Span | null][];

export type Season = 'winter' | 'summer' | 'ramadan' | 'telemed';

export interface Doctor extends Row {
  login: number;
  speciality: number;
  governorate: number;
  delegation: number;
  title: string;
  first: Both;
  last: Both;
  gender: 'H' | 'F';
  country: string;
  address: Both;
  lat: number | null;
  lng: number | null;
  phones: [string, string];
  mobiles: [string, string];
  /** Address below the web host, such as "/uploads/offices/dr-1001.svg". */
  photo: string | null;
  photos: string[];
  training: Both;
  languages: string[];
  /** ES cash, CQ cheque, CB card */
  payment: string[];
  registered: Date;
  usesAgenda: boolean;
  sharesSlots: boolean;
  active: boolean;
  hidden: boolean;
  autoConfirm: boolean;
  noTimes: boolean;
  homeVisits: boolean;
  insurance: boolean;
  answersQuestions: boolean;
  followService: boolean;
  ramadan: boolean;
  minutes: number;
  telemed: boolean;
  feeTnd: number | null;
  feeEur: number | null;
  telemedMinutes: number | null;
  bankAccount: string | null;
  takesCalls: boolean;
  /** Ids of the doctor or of secretaries. */
  receivers: number[];
  weeks: Partial<Record<Season, Week>>;
  acts: { act: number; active: boolean }[];
  motives: number[];
  substitutes: { name: Both; firstDay: string; lastDay: string }[];
}

export interface Leave extends Row {
  doctor: number;
  title: string;
  start: Date;
  end: Date;
}

export interface MonthCount extends Row {
  doctor: number;
  /** YYYY-MM */
  month: string;
  kind: 'profile' | 'call' | 'publication';
  number: number;
}

export type Status = 'requested' | 'confirmed' | 'done' | 'missed' | 'cancelled' | 'deleted';

/** What only a teleconsultation has. */
export interface Video {
  key: string;
  room: string;
  /** Null until the practice chooses one. */
  language: string | null;
  free: boolean;
  feeTnd: number | null;
  feeEur: number | null;
  currency: 'TND' | 'EUR';
  /** Minutes held; null until the doctor has closed it. */
  held: number | null;
  history: string | null;
  reason: string | null;
  remarks: string | null;
  privateNote: string | null;
  /** Accounts that joined for the patient, after a code from his phone: a relative, say. */
  guests: number[];
  patientFiles: number[];
  doctorFiles: { label: string; file: number }[];
}

export interface Appointment extends Row {
  kind: 'visit' | 'video';
  doctor: number;
  patient: number;
  start: Date;
  /** Length in consultations, 1 to 4. */
  lengths: number;
  status: Status;
  bookedBy: 'patient' | 'practice';
  created: Date;
  motive: number | null;
  motiveText: string | null;
  info: string | null;
  instructions: string[];
  /** A text message this many days before. */
  reminder: { days: number; hour: string; language: string } | null;
  deleted: { by: string; at: Date } | null;
  calendarId: string | null;
  /** As given for this appointment; the patient's own record may say otherwise. */
  given: { name: string; phone: string | null; country: string; email: string | null; birthDate: string | null };
  video: Video | null;
}

export interface Reminder extends Row {
  doctor: number;
  name: string;
  phone: string;
  day: Date;
  language: string;
  sent: boolean;
}

export interface StoredFile extends Row {
  /** Below /web/uploads/, such as "offices" or "telemed_chat/wav". */
  folder: string;
  name: string;
  type: string;
  bytes: Uint8Array;
  login: number | null;
}

export interface QuestionCategory extends Row {
  name: Both;
  specialities: number[];
}

export interface Question extends Row {
  patient: number;
  category: number;
  title: string | null;
  text: string;
  gender: string | null;
  height: string | null;
  weight: string | null;
  treatments: string | null;
  history: string | null;
  hideName: boolean;
  country: string | null;
  asked: Date;
  closed: boolean;
  files: number[];
}

export interface Answer extends Row {
  question: number;
  doctor: number;
  text: string;
  published: boolean;
  edited: boolean;
  helpful: boolean | null;
  given: Date;
}

export interface ArticleCategory extends Row {
  name: Both;
}

export interface Article extends Row {
  category: number;
  doctor: number;
  title: string;
  html: string;
  language: 'fr' | 'ar';
  video: string | null;
  readings: number;
  written: Date;
}

export interface DoctorVideo extends Row {
  doctor: number;
  title: string;
  link: string | null;
}

export interface Message extends Row {
  from: number;
  to: number;
  text: string | null;
  sent: Date;
  read: boolean;
  question: number | null;
  appointment: number | null;
  files: number[];
}

export interface Notification extends Row {
  login: number;
  kind: 'rdv' | 'inbox' | 'quest' | 'other';
  text: string;
  sender: string;
  created: Date;
  seen: boolean;
  /** Id of the appointment, message, question or doctor that the notification is about. */
  about: number;
}

/** What the world sent out: a person reads it on a page, a simulated phone receives it. */
export interface OutboxItem extends Row {
  way: 'sms' | 'email' | 'push';
  /** Phone number or e-mail address; of a push the person's name. */
  to: string;
  /** The login that the item is meant for, when there is one. */
  login: number | null;
  /** Push tokens of the phones that a push goes to. */
  devices: string[];
  title: string;
  text: string;
  push: { type: string; detail: unknown } | null;
  at: Date;
}

export interface Follow extends Row {
  patient: number;
  doctor: number;
  muted: boolean;
  source: string | null;
  since: Date;
}

export interface Broadcast extends Row {
  doctor: number;
  title: string;
  text: string;
  sent: Date;
}

export interface PhoneCall extends Row {
  patient: number;
  doctor: number;
  started: Date;
  outcome: 'missed' | 'held' | 'callback';
  minutes: number | null;
}

export interface AnsweringCall extends Row {
  doctor: number;
  device: number | null;
  number: string;
  at: Date;
  messageSent: boolean;
  calledBack: boolean;
  /** Booked through the link in that message. */
  appointments: number[];
}

export interface CompanionDevice extends Row {
  doctor: number;
  name: string;
  active: boolean;
  created: Date;
}

export interface MedicineClass extends Row {
  name: string;
}

export interface Lab extends Row {
  name: string;
}

export interface Medicine extends Row {
  name: string;
  dose: string;
  form: string;
  pack: string;
  /** The active ingredient's international name. */
  dci: string;
  lab: number;
  medicineClass: number;
  subClass: string;
  /** HTML */
  indication: string;
  price: string | null;
  picture: string | null;
  notice: string | null;
}

export interface Pharmacy extends Row {
  name: Both;
  phone: string | null;
  night: boolean;
  onDuty: boolean;
  address: Both;
  lat: number;
  lng: number;
  governorate: number;
  delegation: number;
  calls: number;
}

export interface Payment extends Row {
  appointment: number;
  amount: number;
  currency: 'TND' | 'EUR';
  paid: Date;
  refunded: boolean;
}

export interface Payout extends Row {
  doctor: number;
  amount: number;
  status: 'PENDING' | 'PROGRESS' | 'DONE' | 'FAIL';
  asked: Date;
  withheld: number;
  fee: number;
  reason: string | null;
  paid: Date | null;
  statement: number;
  signedCopy: number | null;
  certificate: number | null;
}

export interface PrizeEntry extends Row {
  name: string;
  phone: string;
  email: string | null;
  address: string | null;
  product: string | null;
}

export interface SupportReport extends Row {
  text: string;
  role: string | null;
  login: number | null;
  files: number[];
}

export interface AppReview extends Row {
  login: number | null;
  stars: number;
  comment: string | null;
}

export interface BookingReview extends Row {
  appointment: number;
  /** The number of the chosen answer to each of the five questions; null where it was skipped. */
  answers: (number | null)[];
  reason: number | null;
  comment: string | null;
  at: Date;
}
