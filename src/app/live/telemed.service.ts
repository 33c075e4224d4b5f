import { inject, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { CurrentValue } from '../core/current-value';
import { practiceTime, readDate } from '../core/dates';
import { personal } from '../core/personal';
import { Session } from '../core/session.service';
import { Sounds } from '../device/sounds';
import { DeviceStore } from '../device/store';
import type { SessionIdentity } from '../records/session';
import type {
  CalledDoctor,
  CallEndSignal,
  CallSignal,
  HeardEvents,
  PhoneCaller,
  PhoneCallRequest,
  ReceivedLine,
  SentEvents,
  SocketPeerId,
} from '../records/socket';
import type { RecordId, TeleconsultRecord } from '../records/teleconsult';
import { ChatLog } from './chat-log.service';
import { LiveSocket } from './live-socket';
import { VideoRoom } from './video-room';

const threeHours = 3 * 3_600_000;
const lineSound = 'assets/ringtones/notif.mp3';

/** A chat line received in the waiting room. */
export interface WaitingRoomLine {
  /** This patient's own name on the socket. */
  user: SocketPeerId;
  msg: string;
}

/** What a phone-line call screen is opened with. */
export interface PhoneLineCall {
  data: PhoneCallRequest;
  telemed: TelemedService;
  user: SessionIdentity | PhoneCaller | null;
}

/** The screen that a video room calls back into. */
export interface PatientRoomHost {
  toChat(): void;
  showForm(): void;
}

/**
 * The real-time connection on the patient's side: the waiting room (`join`) and the phone line (`jointocall`), on which
 * a doctor or his secretary also receives calls. Both share the connection, and each is joined again after a gap.
 */
@Service()
export class TelemedService extends LiveSocket {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly log = inject(ChatLog);
  private readonly sounds = inject(Sounds);
  private readonly videoRoom = inject(VideoRoom);

  /** A phone-line call is over, or was taken; one without a number means every call. */
  readonly cancelCall = new Subject<PhoneCallRequest>();
  readonly acceptCall = new Subject<PhoneCallRequest>();
  /** The doctor who was asked about last is on the phone line. */
  readonly isOnline = personal(() => false);

  /** The doctor's connection, as it came with his last ring. */
  readonly SenderSocket = new CurrentValue<string | null>(null);
  readonly participantInRoom = new CurrentValue(false);
  /** The patient has answered, and is in the consultation's video room or on his way. */
  readonly inRoom = signal(false);

  /** The record with which the patient joined the waiting room; null when no such session is live. */
  readonly current_user = signal<TeleconsultRecord | null>(null);
  /** The waiting room's current record. */
  readonly teleconsut = signal<TeleconsultRecord | null>(null);
  /** The doctor is present in the waiting room. */
  readonly connected = signal(false);
  readonly msgs = signal<WaitingRoomLine[]>([]);

  private waiting: TeleconsultRecord | null = null;
  /** The video room that the patient has entered. */
  private room = '';
  private line: { user: SessionIdentity | PhoneCaller; callBack?: (call: PhoneLineCall) => void } | null = null;
  private check: SentEvents['checkconnectivity'] | null = null;

  constructor() {
    super();
    this.on('doctor-changed', ({ event, user }) => {
      this.connected.set(event !== 'doctor left' && !!user);
      // A phone that the practice turns on during the consultation knows nothing of it.
      if (this.connected() && this.inRoom()) this.emit('accept_call', this.answer());
    });
    // Nobody tells a patient who comes after his doctor that he is there.
    this.on('user-call', () => this.connected.set(true));
    this.on('call-doctor', (call) => this.receiveCall(call));
    this.on('receive_msg', (line) => this.receiveLine(line));
    // Some servers don't say which call it was.
    this.on('doctor_accept_call', (call) => this.acceptCall.next({ ...call }));
    this.on('call_missed', (call) => this.cancelCall.next({ ...call }));
    this.on('close_jitsi', () => this.videoRoom.close());
    this.on('checked', (present) => this.isOnline.set(present));
    this.auth.ending.subscribe((identity) => {
      if (identity.id_doctor) this.disconnect_from_call();
      else this.disconnectSocket();
    });
  }

  /** Enters a waiting room, or the phone line; there `callBack` gets the incoming calls. */
  connectSocket(event: 'join', user: TeleconsultRecord): void;
  connectSocket(event: 'jointocall', user: SessionIdentity | PhoneCaller, callBack?: (call: PhoneLineCall) => void): void;
  connectSocket(
    event: 'join' | 'jointocall',
    user: TeleconsultRecord | SessionIdentity | PhoneCaller,
    callBack?: (call: PhoneLineCall) => void,
  ): void {
    if (event === 'join') this.enterRoom(user as TeleconsultRecord);
    else this.line = { user: user as SessionIdentity | PhoneCaller, callBack };
    this.emit(event, user as SentEvents[typeof event]);
    this.open();
  }

  /** Leaves the server: the waiting room with its consultation, and the phone line. */
  disconnectSocket(): void {
    this.leaveRoom();
    void this.device.remove('live-call');
    this.close();
    this.forgetRoom();
    this.waiting = null;
    this.current_user.set(null);
    this.teleconsut.set(null);
    this.line = null;
    this.check = null;
  }

  /** Leaves the phone line; a waiting room goes on. */
  disconnect_from_call(): void {
    this.emit('disconnect_from_call');
    this.line = null;
    this.check = null;
  }

  /** Calls a doctor's phone line and gives the call to the function that opens the call screen. */
  patientMakeCall<R>(patient: PhoneCaller, doctor: CalledDoctor, idRdv: RecordId, callback: (call: PhoneLineCall) => R): R {
    const data: PhoneCallRequest = { id: idRdv, from: patient, to: doctor, ioSocket: this.ioSocket.id };
    this.emit('patient_make_call', data);
    return callback({ data, telemed: this, user: this.line?.user ?? null });
  }

  /** Asks whether a doctor is on the phone line; `isOnline` follows the answers until the check is closed. */
  checkConnectivity(toCheck: string, checker: string): void {
    this.isOnline.set(false);
    this.check = { to_check: toCheck, checker };
    this.emit('checkconnectivity', this.check);
  }

  closeChecked(idPatient: RecordId, idDoctor: RecordId): void {
    if (this.check?.to_check === `dr${idDoctor}`) this.check = null;
    this.emit('closeChecker', { patient: `pt${idPatient}`, doctor: `dr${idDoctor}` });
  }

  /** The patient enters the video room to which the doctor has called. The call screen closes itself. */
  loadJitsiMeet(
    { room, ...entry }: { room: string; doctor: string; pipmode: boolean; audio: boolean; video: boolean },
    parent: PatientRoomHost,
  ): void {
    if (!room) return;
    this.room = room;
    const record = this.teleconsut();
    this.emit('call_on_join', this.answer());
    // Already on the way: he has answered, and nothing rings again.
    this.inRoom.set(true);
    this.videoRoom.open(
      { room, ...entry, subject: entry.doctor, name: record?.patient.name ?? '' },
      {
        onConferenceWillJoin: () => this.emit('call_will_join', this.answer()),
        onConferenceJoined: () => this.emit('accept_call', this.answer()),
        onConferenceLeft: () => {
          this.inRoom.set(false);
          this.participantInRoom.next(false);
          if (!record) return;
          const { id_doctor, patient } = record;
          this.emit('end_call_jitsi', {
            user: `dr${id_doctor}`,
            from: `pt${patient.id_patient}`,
            SenderSocket: this.SenderSocket.value,
            jitsi: true,
          });
        },
        onConferenceChatOpen: () => parent.toChat(),
        onConferenceFichOpen: () => parent.showForm(),
        onParticipantJoined: () => this.participantInRoom.next(true),
        onParticipantLeft: () => this.participantInRoom.next(false),
      },
    );
  }

  /** Lets the doctor come back into the room where the patient still is. */
  meetAgain(): void {
    this.emit('call_will_join', this.answer());
    this.emit('accept_call', this.answer());
  }

  /** Declines the doctor's call; `busy`: the patient didn't even hear it. */
  decline(busy?: true): void {
    const record = this.teleconsut();
    if (record) this.emit('end_call', { user: `dr${record.id_doctor}`, from: `pt${record.patient.id_patient}`, jitsi: false, busy });
  }

  /** Closes the consultation's room, and no other one. */
  leaveRoom(): void {
    if (this.inRoom()) this.videoRoom.close();
  }

  /** It names the room where the patient is: the doctor follows him there. */
  private answer(): CallSignal {
    const record = this.teleconsut();
    return {
      data: record && { ...record, jitsi: this.room },
      SenderSocket: this.SenderSocket.value,
      ReciverSocket: this.ioSocket.id ?? null,
    };
  }

  /** The patient still waits, or is with his doctor: an app that the phone closes meanwhile leads back. Who has come a little early is expected at his time. */
  remember(): void {
    const { id, datetime } = this.current_user() ?? {};
    const early = readDate(datetime)?.diff(practiceTime()) ?? 0;
    if (id) void this.device.set('live-call', { id, since: Date.now() + (early > 0 && early < threeHours ? early : 0) });
  }

  /**
   * Either side of a phone-line call enters its audio room; the call screen closes itself. `callback` gets the time at
   * which the room was joined, null when it never was.
   */
  loadCall(
    entry: { room: string; name: string; pipmode: boolean; audio: boolean; video: boolean },
    call: PhoneCallRequest | null,
    callback: (joined: Date | null) => void,
  ): void {
    let joined: Date | null = null;
    this.videoRoom.open(
      { ...entry, subject: 'Vantu phone', audioOnly: true },
      {
        onConferenceJoined: () => {
          if (!call) return;
          joined = new Date();
          this.emit('patient_call_will_join', call);
        },
        onConferenceLeft: () => {
          this.emit('patient_call_disconnect', call);
          callback(joined);
        },
        onParticipantLeft: () => this.participantInRoom.next(false),
      },
    );
  }

  protected override online(): void {
    if (this.waiting) this.emit('join', this.waiting);
    if (this.line) this.emit('jointocall', this.line.user);
    if (this.check) this.emit('checkconnectivity', this.check);
  }

  protected override concerns<E extends keyof HeardEvents>(event: E, payload: HeardEvents[E]): boolean {
    if (event === 'cancel_call') {
      const { from, jitsi } = payload as CallEndSignal;
      return jitsi || !from || from === `dr${this.current_user()?.id_doctor}`;
    }
    if (event === 'receive_msg') return (payload as ReceivedLine).from === `dr${this.current_user()?.id_doctor}`;
    if (event === 'checked') return this.check !== null;
    return true;
  }

  private enterRoom(record: TeleconsultRecord): void {
    this.forgetRoom();
    this.waiting = record;
    this.current_user.set(record);
    this.remember();
  }

  /** What was heard in one waiting room says nothing about the next. */
  private forgetRoom(): void {
    this.connected.set(false);
    this.msgs.set([]);
  }

  private receiveCall(call: PhoneCallRequest): void {
    // A patient does not ring himself; a receiver of the doctor's line has no patient's id.
    if (this.line && this.line.user.id_patient !== call.from.id_patient)
      this.line.callBack?.({ data: call, telemed: this, user: this.line.user });
  }

  private receiveLine({ from, msg }: ReceivedLine): void {
    this.connected.set(true);
    const user: SocketPeerId = `pt${this.current_user()?.patient.id_patient}`;
    this.log.append(from as SocketPeerId, { from, to: user, msg }).catch((error: unknown) => console.error(error));
    this.msgs.update((lines) => [...lines, { user, msg }]);
    this.sounds.play(lineSound);
  }
}
