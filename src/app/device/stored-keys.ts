import type { PicturedArticle } from '../records/article';
import type { BookingDraft } from '../records/booking-draft';
import type { AgendaMode } from '../records/bus';
import type { DoctorDetailsRecord, VisitCardEntry } from '../records/doctor-details';
import type { DoctorListRecord, PlaceChoice, SpecialityItem } from '../records/doctor-search';
import type { PharmaceuticalRecord } from '../records/pharmaceutical';
import type { LockCode } from '../records/session';
import type { SocketChatEntry, SocketPeerId } from '../records/socket';
import type { PatientForm, RecordId, TelemedSession } from '../records/teleconsult';

/** When a stored value goes: with the session, when somebody else signs in, or never. */
export type Lifetime = 'session' | 'person' | 'phone';

interface Kept<T> {
  until: Lifetime;
  /** There for the compiler alone. */
  type?: T;
}

/** Belongs to the signed-in person, and goes as soon as the session ends. */
const session = <T>(): Kept<T> => ({ until: 'session' });
/** Belongs to the person too, who finds it again at the next log-in; it goes when somebody else signs in. */
const person = <T>(): Kept<T> => ({ until: 'person' });
/** Belongs to the phone, whoever uses it. */
const phone = <T>(): Kept<T> => ({ until: 'phone' });

/** All that the phone keeps: key, owner, and the type of the value as this release writes it. An older one may have left something else. */
export const storedKeys = {
  // The session
  /** Sent as `jwt`. */
  access_token: session<string>(),
  Auth: session<boolean>(),
  /** The doctor's notifications, as JSON text. */
  Notifications: session<string>(),
  FacebookUser: session<{ id: string; img: string }>(),
  /** The e-mail address of the Google account. */
  googleUser: session<string>(),
  /** Whose session ended last: the `id_login`. */
  'last-login': phone<string>(),
  /** The lock over the app; older releases kept its four digits. */
  code: person<LockCode | readonly number[]>(),

  // Language, country and first steps
  lang: phone<string>(),
  pays: phone<string>(),
  firstOpen: phone<boolean>(),
  firstCoronaVirusContact: phone<boolean>(),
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
  location: person<string>(),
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
  /** Marks the first visit of a medication's sheet, an article or a doctor's page. */
  fvm: phone<unknown[]>(),
  /** The followed doctor who stands first. */
  'Premium-follower': person<{ id_doctor: RecordId }>(),
  hideVantulink: person<boolean>(),
  /** The introduction to following was shown. */
  'vantulink-activated': phone<boolean>(),
  visit_card: person<VisitCardEntry[]>(),
  /** Until when a patient has silenced his doctors. It outlives the sessions of others: a time that passes meanwhile counts too. */
  'follow-mutes': phone<{ patient: string; doctor: string; until: number }[]>(),
  /** The blocks of the home that had something to show. */
  'home-blocks': session<{ doctors: boolean; answers: boolean; article: boolean }>(),

  // Appointments and teleconsultations
  /** The unfinished booking. */
  RdvNonConfirm: session<BookingDraft>(),
  /** The patient's current teleconsultation. */
  User_telemed: session<TelemedSession>(),
  /** When he entered its video room, until he leaves it. */
  'in-video-room': session<number>(),
  /** What he has noted for his doctors. */
  'fiche-patient': session<PatientForm>(),

  // The practice
  AgendaSelectedMode: person<AgendaMode>(),
  googleAutoSynch: person<boolean>(),
  /** The `date` of the newest notification that the doctor has seen. */
  'last-vue-notification': person<string>(),
  receive_call: person<boolean>(),
  /** The companion app's device id. */
  vantucl: person<string>(),

  // Games; the hours are "00" to "23". Older releases kept no date.
  coins: phone<{ coins: number; time: string; date?: string }>(),
  quennaCoin: phone<{ nb: number; day: string; win: number; date?: string }>(),
};

/** A key of the table, or the other party of a waiting-room chat, whose lines go with the session. */
export type StoredKey = keyof typeof storedKeys | SocketPeerId;

export type Stored<K extends StoredKey> = K extends keyof typeof storedKeys ? ((typeof storedKeys)[K] extends Kept<infer T> ? T : never) : SocketChatEntry[];

/** When the value under a key goes. What no release writes any more stays. */
export function lifetimeOf(key: string): Lifetime {
  if (/^(pt|dr)\d+$/.test(key)) return 'session';
  return Object.hasOwn(storedKeys, key) ? storedKeys[key as keyof typeof storedKeys].until : 'phone';
}
