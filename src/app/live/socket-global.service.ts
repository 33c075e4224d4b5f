import { inject, Service } from '@angular/core';
import { CurrentValue } from '../core/current-value';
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
  readonly doctorDispo = new CurrentValue(false);
  readonly UserNb = new CurrentValue<WaitingRoomChange | null>(null);
  /** The doctor rings a patient, or is with him. */
  readonly calling = personal(() => false);
  /** The doctor, or the patient, is inside the video room. */
  readonly in_call = new CurrentValue(false);
  readonly participantInRoom = new CurrentValue(false);
  /** The record and the socket id that came with the patient's last acceptance. */
  readonly callInfo = new CurrentValue<TeleconsultRecord | null>(null);
  readonly SenderSocket = new CurrentValue<string | null>(null);

  /** Who waits, in the order of arrival. */
  readonly users_connected = new CurrentValue<TeleconsultRecord[]>([]);
  /** With how many connections each of them does: after a gap the server hears of the new one long before it gives up the old one. */
  private readonly connections = new Map<string, number>();

  /** The patients who have answered, each with the phone of the practice that had rung. */
  private readonly talks = new Map<SocketPeerId, string | null>();
  private identity: SessionIdentity | null = null;

  constructor() {
    super();
    this.on('user-changed', (change) => this.follow(change));
    // Whichever phone of the practice he talks to.
    this.on('user_accept_call', ({ data, SenderSocket }) => {
      if (!data) return;
      this.talks.set(`pt${data.patient.id_patient}`, SenderSocket);
      this.markCall(`pt${data.patient.id_patient}`, 1);
    });
    this.onEnd((signal) => {
      if (signal.busy && signal.from) this.markCall(signal.from, 1);
      else if (signal.jitsi) for (const peer of this.whoLeft(signal)) this.markCall(peer, 0);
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
    if (this.doctorDispo.value && this.identity?.id_token === identity.id_token) return;
    this.identity = identity;
    this.forget();
    this.emit('join_doctor', identity);
    this.doctorDispo.next(true);
    this.open();
  }

  /** Turns it off; the waiting list stays as it was until the next connect. */
  disconnectSocket(): void {
    this.close();
    this.identity = null;
    this.UserNb.next(null);
    this.doctorDispo.next(false);
  }

  getUsers_connectedLength(): number {
    return this.users_connected.value.length;
  }

  waits(id: RecordId): boolean {
    return this.users_connected.value.some((user) => String(user.id) === String(id));
  }

  /** Marks the chat with a patient as unread (1) or read (0), if he waits. */
  markChat(login: string, has_msg: 0 | 1): void {
    this.mark(({ id_login_patient }) => String(id_login_patient) === login, { has_msg });
  }

  /** Who has left the video room. Some apps name only the phone that he was talking to. */
  private whoLeft({ from, SenderSocket }: Omit<CallEndSignal, 'user'>): SocketPeerId[] {
    return from ? [from] : [...this.talks].flatMap(([peer, ring]) => (!SenderSocket || ring === SenderSocket ? [peer] : []));
  }

  /** Marks a waiting patient as being in the video room (1) or not (0). */
  private markCall(peer: SocketPeerId, in_call: 0 | 1): void {
    this.mark(({ patient }) => `pt${patient.id_patient}` === peer, { in_call });
  }

  private mark(fits: (user: TeleconsultRecord) => boolean, marks: Pick<TeleconsultRecord, 'has_msg' | 'in_call'>): void {
    this.users_connected.next(this.users_connected.value.map((user) => (fits(user) ? { ...user, ...marks } : user)));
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
    this.in_call.next(false);
    let joined: number | null = null;
    const here = stillHere();
    const entry = {
      // A patient who names no room is in that of his key.
      room: this.callInfo.value?.jitsi || this.callInfo.value?.key || '',
      subject: patient.name,
      name: [medecinData?.lastname, medecinData?.firstname].filter(Boolean).join(' '),
      image: medecinData?.image,
      pipmode,
      audio: son,
      video,
    };
    this.videoRoom.open(entry, {
      onConferenceJoined: () => {
        joined = Date.now();
        this.in_call.next(true);
      },
      onConferenceLeft: () => {
        this.emit('end_call_jitsi', { user: `pt${patient.id_patient}`, SenderSocket: this.SenderSocket.value, jitsi: true });
        this.markCall(`pt${patient.id_patient}`, 0);
        if (here()) parent.ask(String(joined === null ? 0 : Math.trunc((Date.now() - joined) / 60_000)));
        this.in_call.next(false);
        this.participantInRoom.next(false);
      },
      onConferenceChatOpen: () => parent.chat(),
      onConferenceFichOpen: () => parent.detail(),
      onParticipantJoined: () => this.participantInRoom.next(true),
      onParticipantLeft: () => this.participantInRoom.next(false),
    });
    void this.dashboard.open(panes.waitingRoom);
  }

  protected override online(): void {
    if (!this.identity) return;
    this.doctorDispo.next(true);
    this.forget();
    this.emit('join_doctor', this.identity);
  }

  /** The server tells again who waits. */
  private forget(): void {
    this.users_connected.next([]);
    this.connections.clear();
  }

  protected override offline(): void {
    this.doctorDispo.next(false);
  }

  private follow(change: PresenceChange | ''): void {
    if (!change || !change.user) return;
    const waiting = this.users_connected.value;
    const left = change.event === 'patient left';
    const id = String(change.user.id);
    const connections = Math.max(0, (this.connections.get(id) ?? 0) + (left ? -1 : 1));
    this.connections.set(id, connections);
    if (left && connections) return;
    const others = waiting.filter((one) => String(one.id) !== id);
    // Of who leaves, a server may say no more than the number.
    const user = { ...waiting.find((one) => !others.includes(one)), ...change.user };
    if (!user.patient) return;
    if (left) this.users_connected.next(others);
    else if (others.length === waiting.length) this.users_connected.next([...waiting, user]);
    this.sendNotification(user.patient.name, left ? "a quitté la salle d'attente" : ' a rejoint votre salle d’attente');
    this.UserNb.next({ action: left ? 'left' : 'connect', user, nb: this.getUsers_connectedLength() });
  }
}
