import { computed, effect, inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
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
  /** The doctor who was asked about last is on the phone line; undefined until the server has said so, or the contrary. */
  readonly isOnline = personal<boolean | undefined>(() => undefined);

  /** The doctor's connection, as it came with his last ring. */
  readonly SenderSocket = personal<string | null>(() => null);
  /** How many others are in the video room with the patient; undefined until somebody has come. */
  readonly others = personal<number | undefined>(() => undefined);
  /** The patient has answered, and is in the consultation's video room or on his way. */
  readonly inRoom = personal(() => false);
  /** The patient has answered, and isn't in the video room yet. */
  readonly arriving = personal(() => false);

  /** The waiting room's record; it stays on show when the doctor has closed the consultation. */
  readonly teleconsut = personal<TeleconsultRecord | null>(() => null);
  /** Where the doctor's practice is: the appointment goes by its clock. */
  readonly country = personal<string | undefined>(() => undefined);
  private readonly waits = personal(() => false);
  /** The waiting room's record while the patient waits, or talks to the doctor; null afterwards. */
  readonly current_user = computed(() => (this.waits() ? this.teleconsut() : null));
  /** The doctor is present in the waiting room; undefined until somebody has said so, or the contrary. */
  readonly connected = personal<boolean | undefined>(() => undefined);
  /** The doctor has come, or gone. */
  readonly doctorCnx = new Subject<boolean>();
  readonly msgs = personal<readonly WaitingRoomLine[]>(() => []);

  /** The video room that the patient has entered. */
  private readonly room = personal(() => '');
  private readonly line = personal<{ user: SessionIdentity | PhoneCaller; callBack?: (call: PhoneLineCall) => void } | null>(() => null);
  /** The phone-line call whose room is open here. */
  private readonly phoneCall = personal<PhoneCallRequest | null>(() => null);
  private readonly check = personal<SentEvents['checkconnectivity'] | null>(() => null);

  constructor() {
    super();
    effect((onCleanup) => {
      if (this.current_user()) onCleanup(this.auth.hold());
    });
    this.on('doctor-changed', ({ event, user }) => {
      const [before, there] = [!!this.connected(), event !== 'doctor left' && !!user];
      this.connected.set(there);
      if (there !== before) this.doctorCnx.next(there);
      // A phone that the practice turns on during the consultation knows nothing of it.
      if (there && this.inRoom()) this.emit('accept_call', this.answer());
    });
    // Nobody tells a patient who comes later that the doctor is there.
    this.on('user-call', () => this.connected.set(true));
    this.on('call-doctor', (call) => this.receiveCall(call));
    this.on('receive_msg', (line) => this.receiveLine(line));
    // Some servers don't say which call it was.
    this.on('doctor_accept_call', (call) => this.acceptCall.next({ ...call }));
    this.on('call_missed', (call) => this.cancelCall.next({ ...call }));
    this.on('close_jitsi', () => this.leaveRoom());
    this.on('checked', (present) => this.isOnline.set(present));
    // After a log-in over the page this phone is still on the phone line, which the server knows by the session.
    this.auth.opening.subscribe((user) => {
      const callBack = this.line()?.callBack;
      if (callBack) this.connectSocket('jointocall', user, callBack);
    });
    this.auth.ending.subscribe((identity) => {
      if (identity.id_doctor) this.disconnect_from_call();
      this.disconnectSocket();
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
    // Said twice, it would be two entries for some servers, and two screens for each call.
    const said = event === 'jointocall' && JSON.stringify(this.line()?.user) === JSON.stringify(user);
    if (event === 'join') this.enterRoom(user as TeleconsultRecord);
    else this.line.set({ user: user as SessionIdentity | PhoneCaller, callBack });
    if (!said) this.emit(event, user as SentEvents[typeof event]);
    this.open();
  }

  /** Leaves the server: the waiting room with its consultation, and the phone line. */
  disconnectSocket(): void {
    this.leaveRoom();
    void this.device.remove('live-call');
    this.close();
    this.forgetRoom();
    this.waits.set(false);
    this.teleconsut.set(null);
    this.line.set(null);
    this.check.set(null);
  }

  /** Leaves the phone line; a waiting room goes on. */
  disconnect_from_call(): void {
    this.emit('disconnect_from_call');
    this.line.set(null);
    this.check.set(null);
  }

  /** Calls a doctor's phone line and gives the call to the function that opens the call screen. */
  patientMakeCall<R>(patient: PhoneCaller, doctor: CalledDoctor, idRdv: RecordId, callback: (call: PhoneLineCall) => R): R {
    const data: PhoneCallRequest = { id: idRdv, from: patient, to: doctor, ioSocket: this.ioSocket.id };
    this.emit('patient_make_call', data);
    return callback({ data, telemed: this, user: this.line()?.user ?? null });
  }

  /** Asks whether a doctor is on the phone line; `isOnline` follows the answers until the check is closed. */
  checkConnectivity(toCheck: string, checker: string): void {
    this.isOnline.set(undefined);
    const check = { to_check: toCheck, checker };
    this.check.set(check);
    this.emit('checkconnectivity', check);
  }

  closeChecked(idPatient: RecordId, idDoctor: RecordId): void {
    if (this.check()?.to_check === `dr${idDoctor}`) this.check.set(null);
    this.emit('closeChecker', { patient: `pt${idPatient}`, doctor: `dr${idDoctor}` });
  }

  /** The patient enters the video room to which the doctor has called. The call screen closes itself. */
  loadJitsiMeet(
    { room, ...entry }: { room: string; doctor: string; pipmode: boolean; audio: boolean; video: boolean },
    parent: PatientRoomHost,
  ): void {
    if (!room) return;
    this.room.set(room);
    const record = this.teleconsut();
    this.emit('call_on_join', this.answer());
    // The patient has answered: from now on nothing rings.
    this.inRoom.set(true);
    this.arriving.set(true);
    this.remember();
    this.videoRoom.open(
      { room, ...entry, subject: entry.doctor, name: record?.patient.name ?? '' },
      {
        onConferenceWillJoin: () => this.emit('call_will_join', this.answer()),
        onConferenceJoined: () => {
          this.arriving.set(false);
          this.emit('accept_call', this.answer());
        },
        onConferenceLeft: () => {
          this.inRoom.set(false);
          this.arriving.set(false);
          this.others.set(undefined);
          this.remember();
          if (!record) return;
          const { id_doctor, patient } = record;
          this.emit('end_call_jitsi', {
            user: `dr${id_doctor}`,
            from: `pt${patient.id_patient}`,
            SenderSocket: this.SenderSocket(),
            jitsi: true,
          });
        },
        onConferenceChatOpen: () => parent.toChat(),
        onConferenceFichOpen: () => parent.showForm(),
        onParticipantJoined: () => this.others.update((number = 0) => number + 1),
        onParticipantLeft: () => this.others.update((number = 1) => number - 1),
      },
    );
  }

  /** Says whose call the patient has answered: the doctor comes back into the room, and nobody else of the practice. */
  meetAgain(): void {
    this.emit('call_will_join', this.answer());
    this.emit('accept_call', this.answer());
  }

  /** Declines the doctor's call. */
  decline(): void {
    const record = this.teleconsut();
    if (record) this.emit('end_call', { user: `dr${record.id_doctor}`, from: `pt${record.patient.id_patient}`, jitsi: false });
  }

  /** Closes the consultation's room, and no other one. */
  leaveRoom(): void {
    if (this.inRoom()) this.videoRoom.close();
  }

  /** Names the room where the patient is: the doctor follows there. */
  private answer(): CallSignal {
    const record = this.teleconsut();
    return {
      data: record && { ...record, jitsi: this.room() },
      SenderSocket: this.SenderSocket(),
      ReciverSocket: this.ioSocket.id ?? null,
    };
  }

  /** Notes on the phone that the patient waits, or is with the doctor: an app that was closed meanwhile leads back. A patient who has come a little early is expected at the time of the appointment. */
  remember(): void {
    const { id, datetime } = this.current_user() ?? {};
    if (!id) return;
    const early = Math.max(0, readDate(datetime)?.diff(practiceTime(this.country())) ?? 0);
    if (early < threeHours) void this.device.set('live-call', { id, since: Date.now() + early });
    else if (this.inRoom()) void this.device.set('live-call', { id, since: Date.now() });
    // A patient who has only looked in starts at home.
    else void this.device.remove('live-call');
  }

  /**
   * Either side of a phone-line call enters its audio room; the call screen closes itself. `callback` gets the time at
   * which the room was joined, null when it never was; `missed`: a colleague was quicker, or the caller has given up.
   */
  loadCall(
    entry: { room: string; name: string; pipmode: boolean; audio: boolean; video: boolean },
    call: PhoneCallRequest | null,
    callback: (joined: Date | null, missed: boolean) => void,
  ): void {
    let joined: Date | null = null;
    let missed = false;
    // The caller hears the same when one of several phones refuses; then he talks to another one.
    const listening = this.cancelCall.subscribe(({ id }) => {
      if (!call || call.to || id == null || String(id) !== String(call.id)) return;
      missed = true;
      this.videoRoom.close();
    });
    // A phone hears it of its colleagues' calls, too.
    listening.add(this.on('close_jitsi', (ended) => String(ended?.id ?? call?.id) === String(call?.id) && this.videoRoom.close()));
    this.videoRoom.open(
      { ...entry, subject: 'Vantu phone', audioOnly: true },
      {
        onConferenceJoined: () => {
          if (!call) return;
          joined ??= new Date();
          this.phoneCall.set(call);
          this.emit('patient_call_will_join', call);
        },
        onConferenceLeft: () => {
          listening.unsubscribe();
          this.phoneCall.set(null);
          // It would end the call of those who talk.
          if (!missed) this.emit('patient_call_disconnect', call);
          callback(joined, missed);
        },
      },
    );
  }

  protected override online(): void {
    const [record, line, check] = [this.current_user(), this.line(), this.check()];
    if (record) this.emit('join', record);
    if (line) this.emit('jointocall', line.user);
    const call = this.phoneCall();
    // Answered during the gap, the call still rings for the caller.
    if (call) this.emit('patient_call_will_join', call);
    if (check) this.emit('checkconnectivity', check);
  }

  protected override concerns<E extends keyof HeardEvents>(event: E, payload: HeardEvents[E]): boolean {
    if (event === 'cancel_call') {
      const { from, jitsi } = payload as CallEndSignal;
      return jitsi || !from || from === `dr${this.current_user()?.id_doctor}`;
    }
    if (event === 'receive_msg') return (payload as ReceivedLine).from === `dr${this.current_user()?.id_doctor}`;
    if (event === 'checked') return this.check() !== null;
    return true;
  }

  private enterRoom(record: TeleconsultRecord): void {
    this.forgetRoom();
    this.teleconsut.set(record);
    this.waits.set(true);
    this.remember();
  }

  /** What was heard in one waiting room says nothing about the next. */
  private forgetRoom(): void {
    this.connected.set(undefined);
    this.country.set(undefined);
    this.msgs.set([]);
  }

  private receiveCall(call: PhoneCallRequest): void {
    // A patient does not ring himself; a receiver of the doctor's line has no patient's id.
    const line = this.line();
    if (line && line.user.id_patient !== call.from.id_patient) line.callBack?.({ data: call, telemed: this, user: line.user });
  }

  private receiveLine({ from, msg }: ReceivedLine): void {
    this.connected.set(true);
    const user: SocketPeerId = `pt${this.current_user()?.patient.id_patient}`;
    this.log.append(from as SocketPeerId, { from, to: user, msg }).catch(console.error);
    this.msgs.update((lines) => [...lines, { user, msg }]);
    this.sounds.play(lineSound);
  }
}
