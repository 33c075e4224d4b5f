import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { Countdown } from '../core/countdown';
import { Dashboard, panes } from '../core/dashboard.service';
import { personal, stillHere } from '../core/personal';
import { Session } from '../core/session.service';
import { Notices } from '../device/notices';
import type { DoctorProfileRecord } from '../records/doctor-profile';
import type { SessionIdentity } from '../records/session';
import type { CallEndSignal, PresenceChange, SocketPeerId, WaitingRoomChange } from '../records/socket';
import type { RecordId, TeleconsultPatient, TeleconsultRecord } from '../records/teleconsult';
import { LiveSocket } from './live-socket';
import { VideoRoom } from './video-room';

const noticeId = 1;

/** How long the server may take to say who waits, on a slow network too. */
const patience = 3000;

/** Of who leaves, a server may say no more than the number. */
type WaitingUser = Pick<TeleconsultRecord, 'id'> & Partial<TeleconsultRecord>;

/** The screen that a video room calls back into. */
export interface DoctorRoomHost {
  /** Offers to close the consultation after these whole minutes. */
  ask(minutes: string): void;
  chat(): void;
  detail(): void;
}

/** The real-time connection on the doctor's side: his presence, his waiting room and his video call. */
@Service()
export class SocketGlobalService extends LiveSocket {
  private readonly auth = inject(Session);
  private readonly dashboard = inject(Dashboard);
  private readonly notices = inject(Notices);
  private readonly videoRoom = inject(VideoRoom);

  /** The doctor's presence is on. */
  readonly doctorDispo = personal(() => false);
  /** Somebody has come into the waiting room, or has left it. */
  readonly UserNb = new Subject<WaitingRoomChange>();
  /** The doctor rings a patient, or is with him. */
  readonly calling = personal(() => false);
  /** The doctor, or the patient, is inside the video room. */
  readonly in_call = personal(() => false);
  readonly participantInRoom = personal(() => false);
  /** The record and the socket id that came with the patient's last acceptance. */
  readonly callInfo = personal<TeleconsultRecord | null>(() => null);
  readonly SenderSocket = personal<string | null>(() => null);
  /** The connection is about to go: the last moment to say something. */
  readonly goodbye = new Subject<void>();

  /** Who waits, in the order of arrival. */
  readonly users_connected = personal<readonly TeleconsultRecord[]>(() => []);
  /** Who has left if the server doesn't name him soon; null while it isn't asked who waits. */
  private readonly doubted = personal<Map<string, WaitingUser> | null>(() => null);
  private readonly naming = new Countdown();

  /** The patients who have answered, each with the phone of the practice that had rung. */
  private readonly talks = personal(() => new Map<SocketPeerId, string | null>());
  private readonly identity = personal<SessionIdentity | null>(() => null);

  constructor() {
    super();
    this.on('user-changed', (change) => change && this.follow(change));
    // Whichever phone of the practice he talks to.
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

  /** Hears that a patient doesn't answer, or has left the room: that may come without a word about whom. */
  onEnd(handler: (signal: Omit<CallEndSignal, 'user'>) => void): void {
    this.on('cancel_call', handler);
    this.on('close_jitsi', () => handler({ jitsi: true }));
  }

  /** Turns the doctor's presence on. */
  connectSocket(identity: SessionIdentity): void {
    if (this.doctorDispo() && this.identity()?.id_token === identity.id_token) return;
    this.identity.set(identity);
    this.begin();
    this.open();
  }

  /** Turns it off; the waiting list stays as it was until the next connect. */
  disconnectSocket(): void {
    this.goodbye.next();
    this.close();
    this.identity.set(null);
    this.doctorDispo.set(false);
  }

  waits(id: RecordId): boolean {
    return this.users_connected().some((user) => String(user.id) === String(id));
  }

  /** Marks the chat with a patient as unread (1) or read (0), if he waits. */
  markChat(login: string, has_msg: 0 | 1): void {
    this.mark(({ id_login_patient }) => String(id_login_patient) === login, { has_msg });
  }

  /** Who has left the video room. Some apps name only the phone that he was talking to. */
  private whoLeft({ from, SenderSocket }: Omit<CallEndSignal, 'user'>): SocketPeerId[] {
    return from ? [from] : [...this.talks()].flatMap(([peer, ring]) => (!SenderSocket || ring === SenderSocket ? [peer] : []));
  }

  /** Marks a waiting patient as being in the video room (1) or not (0). */
  private markCall(peer: SocketPeerId, in_call: 0 | 1): void {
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
      .catch((error: unknown) => console.error(error));
  }

  /** The doctor enters the video room of the patient who accepted the call, and goes on to his waiting room beside it. */
  loadJitsiMeet(
    {
      medecinData,
      patient,
      pipmode,
      son,
      video,
    }: { medecinData: DoctorProfileRecord | null; patient: TeleconsultPatient; pipmode: boolean; son: boolean; video: boolean },
    parent: DoctorRoomHost,
  ): void {
    this.in_call.set(false);
    let joined: number | null = null;
    const here = stillHere();
    const entry = {
      // A patient who names no room is in that of his key.
      room: this.callInfo()?.jitsi || this.callInfo()?.key || '',
      subject: patient.name,
      name: [medecinData?.lastname, medecinData?.firstname].filter(Boolean).join(' '),
      image: medecinData?.image,
      pipmode,
      audio: son,
      video,
    };
    this.videoRoom.open(entry, {
      onConferenceJoined: () => {
        // Again after a lost connection: the consultation goes on.
        joined ??= Date.now();
        this.in_call.set(true);
      },
      onConferenceLeft: () => {
        this.emit('end_call_jitsi', { user: `pt${patient.id_patient}`, SenderSocket: this.SenderSocket(), jitsi: true });
        this.markCall(`pt${patient.id_patient}`, 0);
        if (here()) parent.ask(String(joined === null ? 0 : Math.trunc((Date.now() - joined) / 60_000)));
        this.in_call.set(false);
        this.participantInRoom.set(false);
      },
      onConferenceChatOpen: () => parent.chat(),
      onConferenceFichOpen: () => parent.detail(),
      onParticipantJoined: () => this.participantInRoom.set(true),
      onParticipantLeft: () => this.participantInRoom.set(false),
    });
    void this.dashboard.open(panes.waitingRoom);
  }

  protected override online(): void {
    if (this.identity()) this.begin();
  }

  protected override offline(): void {
    this.doctorDispo.set(false);
  }

  /** The server tells anew who waits, and each patient whether he is in the video room. */
  private begin(): void {
    this.doctorDispo.set(true);
    this.mark(() => true, { in_call: 0 });
    this.ask(this.users_connected());
  }

  /** A good-bye may be that of an older connection, and during a gap none is heard: the server says who waits, and whoever isn't named soon has left. */
  private ask(doubted: readonly WaitingUser[]): void {
    const all = new Map([...(this.doubted() ?? []), ...doubted.map((user) => [String(user.id), user] as const)]);
    this.doubted.set(all);
    this.naming.start(patience, () => {
      // Without a connection nobody was asked: it is done once there is one.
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
    if (event === 'patient left') return this.ask([{ ...known, ...user }]);
    this.doubted()?.delete(String(user.id));
    // Whoever comes again has been there all the while: his phone has a new connection, or his appointment another time.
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
