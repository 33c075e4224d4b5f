import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { Countdown } from '../core/countdown';
import { personal } from '../core/personal';
import { Session } from '../core/session.service';
import { Notices } from '../device/notices';
import type { SessionIdentity } from '../records/session';
import type { CallEndSignal, PresenceChange, SocketPeerId, WaitingRoomChange } from '../records/socket';
import type { RecordId, TeleconsultRecord } from '../records/teleconsult';
import { LiveSocket } from './live-socket';
import { VideoRoom } from './video-room';

const noticeId = 1;

/** How long the server may take to say who waits, on a slow network too. */
const patience = 10_000;

/** Of a patient who leaves, a server may say no more than the teleconsultation's number. */
type WaitingUser = Pick<TeleconsultRecord, 'id'> & Partial<TeleconsultRecord>;

/** The real-time connection on the doctor's side: his presence and his waiting room. */
@Service()
export class SocketGlobalService extends LiveSocket {
  private readonly auth = inject(Session);
  private readonly notices = inject(Notices);

  /** The doctor's presence is on. */
  readonly doctorDispo = personal(() => false);
  /** A patient has come into the waiting room, or has left it. */
  readonly UserNb = new Subject<WaitingRoomChange>();
  /** The doctor rings a patient, or is with one: `DoctorCalls` says so to the phone line, which doesn't know it. */
  readonly calling = personal(() => false);
  /** The connection is about to go: the last moment to say something. */
  readonly goodbye = new Subject<void>();

  /** The waiting patients, in the order of arrival. */
  readonly users_connected = personal<readonly TeleconsultRecord[]>(() => []);
  /** The patients who count as gone unless the server names them soon; null while it isn't asked who waits. */
  private readonly doubted = personal<Map<string, WaitingUser> | null>(() => null);
  private readonly naming = new Countdown();

  /** The patients who have answered a call, each with the phone of the practice that had rung. */
  private readonly talks = personal(() => new Map<SocketPeerId, string | null>());
  private readonly identity = personal<SessionIdentity | null>(() => null);

  constructor() {
    super();
    // Made before this connection, the room closes before it when the session ends: the patient hears that the doctor has left.
    inject(VideoRoom);
    this.on('user-changed', (change) => change && this.follow(change));
    // Whichever phone of the practice the patient talks to.
    this.on('user_accept_call', ({ data, SenderSocket }) => {
      if (!data) return;
      this.talks().set(`pt${data.patient.id_patient}`, SenderSocket);
      this.markCall(`pt${data.patient.id_patient}`, 1);
    });
    this.onEnd((signal) => {
      if (signal.jitsi) for (const peer of this.whoLeft(signal)) this.markCall(peer, 0);
    });
    this.auth.opening.subscribe((identity) => {
      if (identity.id_doctor) this.connectSocket(identity);
    });
    this.auth.ending.subscribe((identity) => {
      if (identity.id_doctor) this.disconnectSocket();
    });
  }

  /** Hears that a patient refuses a call, or has left the video room. Some servers don't say which patient. */
  onEnd(handler: (signal: Omit<CallEndSignal, 'user'>) => void): void {
    this.on('cancel_call', handler);
    this.on('close_jitsi', () => handler({ jitsi: true }));
  }

  /** Turns the doctor's presence on: patients see that he is there. */
  connectSocket(identity: SessionIdentity): void {
    if (this.doctorDispo() && this.identity()?.id_token === identity.id_token) return;
    this.identity.set(identity);
    this.begin();
    this.open();
  }

  /** Turns the doctor's presence off; the waiting list stays as it was until the next connect. */
  disconnectSocket(): void {
    this.goodbye.next();
    this.close();
    this.identity.set(null);
    this.doctorDispo.set(false);
  }

  waits(id: RecordId): boolean {
    return this.users_connected().some((user) => String(user.id) === String(id));
  }

  /** Marks the chat with a waiting patient as unread (1) or read (0). */
  markChat(login: string, has_msg: 0 | 1): void {
    this.mark(({ id_login_patient }) => String(id_login_patient) === login, { has_msg });
  }

  /** The patients who have left the video room. Some apps name no patient, but the practice's phone that had rung. */
  private whoLeft({ from, SenderSocket }: Omit<CallEndSignal, 'user'>): SocketPeerId[] {
    return from ? [from] : [...this.talks()].flatMap(([peer, ring]) => (!SenderSocket || ring === SenderSocket ? [peer] : []));
  }

  /** Marks a waiting patient as being in the video room (1) or not (0). */
  markCall(peer: SocketPeerId, in_call: 0 | 1): void {
    this.mark(({ patient }) => `pt${patient.id_patient}` === peer, { in_call });
  }

  private mark(fits: (user: TeleconsultRecord) => boolean, marks: Pick<TeleconsultRecord, 'has_msg' | 'in_call'>): void {
    this.users_connected.update((all) => all.map((user) => (fits(user) ? { ...user, ...marks } : user)));
  }

  /** Tells of a change in the waiting room while the app is not in view; inside the app a banner does. */
  sendNotification(title: string, text: string): void {
    if (document.visibilityState === 'visible') return;
    this.notices
      .show({ id: noticeId, title, text, sound: 'assets/ringtones/notif.mp3', about: { type: 'doctor-room' } })
      .catch(console.error);
  }

  protected override online(): void {
    if (this.identity()) this.begin();
  }

  protected override offline(): void {
    this.doctorDispo.set(false);
  }

  /** The server tells anew who waits, and each patient's phone whether the patient is in the video room. */
  private begin(): void {
    this.doctorDispo.set(true);
    this.mark(() => true, { in_call: 0 });
    this.askWhoWaits(this.users_connected());
  }

  /**
   * Asks the server who waits; a doubted patient whom it doesn't name soon has left. A good-bye alone proves nothing: it may be that
   * of an older connection. And during a gap none is heard.
   */
  private askWhoWaits(doubted: readonly WaitingUser[]): void {
    const all = new Map([...(this.doubted() ?? []), ...doubted.map((user) => [String(user.id), user] as const)]);
    this.doubted.set(all);
    this.naming.start(patience, () => {
      // Without a connection the server wasn't asked: that is done once there is one.
      if (this.doubted() !== all || !this.ioSocket.id) return;
      this.doubted.set(null);
      this.users_connected.update((users) => users.filter(({ id }) => !all.has(String(id))));
      for (const user of all.values()) this.tell('left', user);
    });
    const identity = this.identity();
    if (identity) this.emit('join_doctor', identity);
  }

  private follow({ event, user }: PresenceChange): void {
    if (!user) return;
    const known = this.users_connected().find(({ id }) => String(id) === String(user.id));
    if (event === 'patient left') return this.askWhoWaits([{ ...known, ...user }]);
    this.doubted()?.delete(String(user.id));
    // A patient who comes again has been there all the while: the phone has a new connection, or the appointment another time.
    if (known) return this.users_connected.update((users) => users.map((one) => (one === known ? { ...one, ...user } : one)));
    if (user.patient) this.users_connected.update((users) => [...users, user]);
    this.tell('connect', user);
  }

  private tell(action: WaitingRoomChange['action'], { id, patient }: WaitingUser): void {
    if (!patient) return;
    this.sendNotification(patient.name, action === 'left' ? "a quitté la salle d'attente" : ' a rejoint votre salle d’attente');
    this.UserNb.next({ action, user: { id, patient } });
  }
}
