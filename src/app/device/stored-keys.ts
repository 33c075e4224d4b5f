import type { AgendaMode, GoogleEventLink } from '../records/agenda';
import type { PicturedArticle } from '../records/article';
import type { BookingDraft } from '../records/booking-draft';
import type { DoctorDetailsRecord, VisitCardEntry } from '../records/doctor-details';
import type { DoctorListRecord, PlaceChoice, SpecialityItem } from '../records/doctor-search';
import type { PharmaceuticalRecord } from '../records/pharmaceutical';
import type { LockCode } from '../records/session';
import type { SocketChatEntry, SocketPeerId } from '../records/socket';
import type { HeldConsultation, PatientForm, RecordId, SentDocuments, TelemedSession } from '../records/teleconsult';
import type { VisitorAppointment } from '../records/visitor-appointment';

interface Kept<T> {
  owner: 'person' | 'secret' | 'session' | 'phone';
  /** There for the compiler alone. */
  type?: T;
}

/** Belongs to the person who is signed in, who finds it again after each log-in. */
const person = <T>(): Kept<T> => ({ owner: 'person' });
/** Belongs to the person who is signed in, and tells a name or an illness: what a visitor has left isn't given to the next person who signs in. */
const secret = <T>(): Kept<T> => ({ owner: 'secret' });
/** Is of use in one session, and gone with it. */
const session = <T>(): Kept<T> => ({ owner: 'session' });
/** Belongs to the phone, whoever uses it. */
const phone = <T>(): Kept<T> => ({ owner: 'phone' });

/** All that the phone keeps: key, owner, and the type of the value as this release writes it. An older one may have left something else. */
export const storedKeys = {
  // The session
  /** Sent as `jwt`. Whom it names owns what belongs to a person. */
  access_token: phone<string>(),
  Auth: phone<boolean>(),
  /** The doctor's notifications, as JSON text. */
  Notifications: session<string>(),
  FacebookUser: session<{ id: string; img: string }>(),
  /** The e-mail address of the Google account: a doctor's calendar is copied there, a patient has only signed in with it. */
  googleUser: person<string>(),
  /** What Google has taken into that calendar, until the platform has noted it. */
  'google-events': person<GoogleEventLink[]>(),
  /** The lock over the app; older releases kept its four digits. */
  code: person<LockCode | readonly number[]>(),
  /** Who has forgotten a password, and reads the mail with the code. */
  'reset-request': secret<{ email: string; token?: string; since: number }>(),

  // Language, country and first steps
  lang: phone<string>(),
  pays: phone<string>(),
  firstOpen: phone<boolean>(),
  firstCoronaVirusContact: phone<boolean>(),
  /** Who has signed out while the server, or the phone's own service, could not be told that his pushes end. */
  'former-push-owner': phone<{ id_login: string; fcm_token: string }>(),
  enableNotification: phone<boolean>(),
  enableBubbuleNotif: phone<boolean>(),
  /** Starts since the app last asked for a rating; -1 once it was given. */
  visite: phone<number>(),
  rate: phone<number>(),
  /** What the partner's banner wants to find again. */
  banner_game: person<unknown>(),

  // Looking for doctors, medicines and pharmacies
  speciality: person<SpecialityItem>(),
  /** A `LocationRecord` as JSON text. */
  gouv: person<string>(),
  /** "area,locality" */
  location: session<string>(),
  villes: person<PlaceChoice[]>(),
  deleg: person<PlaceChoice[]>(),
  searchDoctor: person<DoctorListRecord[]>(),
  searchMed: person<PharmaceuticalRecord[]>(),
  /** "gps", or a governorate's "id,name". */
  hisPharmacie: person<string[]>(),

  // Favourites, oldest first, and followed doctors
  docFavoris: person<DoctorDetailsRecord[]>(),
  medFavoris: person<PharmaceuticalRecord[]>(),
  magFavoris: person<PicturedArticle[]>(),
  /** The followed doctor who stands first. */
  'Premium-follower': person<{ id_doctor: RecordId }>(),
  hideVantulink: person<boolean>(),
  /** The introduction to following was shown. */
  'vantulink-activated': phone<boolean>(),
  visit_card: person<VisitCardEntry[]>(),
  /** Until when a patient has silenced his doctors. It outlives the sessions of others: a time that passes meanwhile counts too. */
  'follow-mutes': phone<{ patient: string; doctor: string; until: number }[]>(),
  /** The blocks of the home that had something to show. */
  'home-blocks': person<{ doctors: boolean; answers: boolean; article: boolean }>(),

  // Appointments and teleconsultations
  /** The unfinished booking. */
  RdvNonConfirm: secret<BookingDraft>(),
  /** What waits for the account of a visitor: each entry tells whose it is, and is shown to nobody. */
  'visitor-appointments': phone<VisitorAppointment[]>(),
  /** The patient's current teleconsultation. */
  User_telemed: session<TelemedSession>(),
  /** The teleconsultation for which the patient waits, or of which the doctor's call is under way, and when that was last so: an app that was closed meanwhile leads back. */
  'live-call': session<{ id: RecordId; since: number }>(),
  /** The teleconsultations in which the doctor has talked, the latest first. */
  'held-consultations': secret<readonly HeldConsultation[]>(),
  /** What a doctor sends, until the patient knows of it. */
  'sent-documents': secret<readonly SentDocuments[]>(),
  /** What the patient has noted for his doctors. */
  'fiche-patient': secret<PatientForm>(),

  // The practice
  AgendaSelectedMode: person<AgendaMode>(),
  googleAutoSynch: person<boolean>(),
  /** Requests waited for the practice's answer at its last start. */
  'agenda-requests': person<boolean>(),
  /** The `date` of the newest notification that the doctor has seen. */
  'last-vue-notification': person<string>(),
  receive_call: person<boolean>(),
  /** The companion app's device id. */
  vantucl: person<string>(),

  // Games; the hours are "00" to "23". Older releases kept no date.
  coins: phone<{ coins: number; time: string; date?: string }>(),
  /** The number of a prize that the wheel has given, until the winner is in the draw. */
  'wheel-prize': person<string>(),
  quennaCoin: phone<{ nb: number; day: string; win: number; date?: string }>(),
};

/** A key of the table, or the other party of a waiting-room chat. */
export type StoredKey = keyof typeof storedKeys | SocketPeerId;

export type Stored<K extends StoredKey> = K extends keyof typeof storedKeys
  ? (typeof storedKeys)[K] extends Kept<infer T>
    ? T
    : never
  : SocketChatEntry[];

function kept(key: string): Kept<unknown> {
  if (/^(pt|dr)\d+$/.test(key)) return session();
  return Object.hasOwn(storedKeys, key) ? storedKeys[key as keyof typeof storedKeys] : phone();
}

/** Whether the key names each person's own value. */
export const isPersonal = (key: string): key is StoredKey => kept(key).owner !== 'phone';
/** Whether it goes with the session. */
export const endsWithSession = (key: string): boolean => kept(key).owner === 'session';
/** Whether a visitor's value goes to the account that is signed in to next. */
export const isTakenAlong = (key: string): key is StoredKey => kept(key).owner === 'person';

/**
 * By which an entry of a stored list is known: an article by its own id, whatever else came with it, all others by theirs, which an
 * older release may have kept as a number. Undefined for lines of a chat.
 */
export function entryId(entry: unknown): unknown {
  if (!(entry instanceof Object)) return entry;
  const { id, id_mag } = entry as { id?: RecordId | null; id_mag?: unknown };
  return id_mag ?? (id == null ? undefined : String(id));
}

/** Joins an account's value with what its owner left as a visitor: a list has both, the newest last and each entry once; else the newer one counts. */
export function joined(kept: unknown, left: unknown): unknown {
  if (!Array.isArray(kept) || !Array.isArray(left)) return left ?? kept;
  const newer = new Set<unknown>(left.map(entryId).filter((id) => id !== undefined));
  return [...kept.filter((entry) => !newer.has(entryId(entry))), ...left];
}
