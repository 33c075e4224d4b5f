import { computed, effect, inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, map, merge, take, timer } from 'rxjs';
import { Dashboard, panes } from '../core/dashboard.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { FirstScreen } from '../core/first-screen.service';
import { Panels } from '../core/panels';
import { personal, stillHere } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { Conference } from '../device/conference';
import { DeviceStore } from '../device/store';
import { SocketGlobalService } from '../live/socket-global.service';
import { VideoRoom } from '../live/video-room';
import type { CallEndSignal, CallSignal, PresenceChange, SocketPeerId } from '../records/socket';
import type { RecordId, TeleconsultPatient, TeleconsultRecord } from '../records/teleconsult';
import { HeldConsultations, same } from './held-consultations.service';

export interface DoctorCall {
  readonly rdv: TeleconsultRecord;
  /** `joining`: the patient has answered and is on the way into the video room. */
  readonly stage: 'ringing' | 'joining' | 'room';
  /** The id of this phone's connection as it rang. The practice has several phones: the patient's answer names the one that is meant. */
  readonly ring?: string;
}

const aMinute = 60_000;
/** How often the phone notes that the doctor talks: no more than that is lost when it closes the app. */
const beat = 5000;

interface WithPatient {
  patient: Pick<TeleconsultPatient, 'id_patient'>;
}

const isOf = (call: DoctorCall | null, user: { id: RecordId }): call is DoctorCall => !!call && same(call.rdv, user);
const peer = ({ patient }: WithPatient): SocketPeerId => `pt${patient.id_patient}`;
const isWith = (call: DoctorCall, data: CallSignal['data']): data is TeleconsultRecord => !!data && peer(data) === peer(call.rdv);

/** Who of the waiting patients is called, or talks to the doctor. A call outlives the screen from which it was made. */
@Service()
export class DoctorCalls {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly auth = inject(Session);
  private readonly conference = inject(Conference);
  private readonly dashboard = inject(Dashboard);
  private readonly device = inject(DeviceStore);
  private readonly firstScreen = inject(FirstScreen);
  private readonly held = inject(HeldConsultations);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly videoRoom = inject(VideoRoom);
  private readonly socket = inject(SocketGlobalService);

  private readonly state = personal<DoctorCall | null>(() => null);
  readonly current = this.state.asReadonly();
  /** The doctor is inside the video room. */
  readonly in_call = personal(() => false);
  /** The patient is inside the doctor's video room. */
  private readonly participantInRoom = personal(() => false);
  /** The doctor enters the video room with the microphone on, and with the camera on. */
  readonly mic = personal(() => true);
  readonly video = personal(() => true);
  /** A call that the doctor gave up without a connection: the patient's phone may still ring, or the patient has answered. */
  private readonly unheard = personal<DoctorCall | null>(() => null);
  /** The waiting patients while the doctor has them before him, else null: a message or a link may have led him elsewhere. */
  private readonly waiting = toObservable(
    computed(() => (this.dashboard.index() === panes.waitingRoom ? this.socket.users_connected() : null)),
  );
  private readonly hasCall = () => !!this.state() || this.in_call();

  constructor() {
    effect((onCleanup) => {
      if (this.state()) onCleanup(this.auth.hold());
    });
    this.socket.on('user_will_join_call', (signal) => this.answered(signal));
    this.socket.on('user_accept_call', (signal) => this.enter(signal));
    this.socket.onEnd((signal) => this.ended(signal));
    this.socket.on('user-changed', (change) => change && this.meet(change));
    // A patient whose phone rings on would answer into an empty room.
    this.socket.goodbye.subscribe(() => this.stopRinging());
    // Also what a session left open that ended meanwhile.
    this.auth.authenticationState.subscribe(() => this.auth.isAuthenticatedMedecin() && void this.resume());
  }

  private setCall(call: DoctorCall | null): void {
    this.state.set(call);
    this.socket.calling.set(!!call);
    this.noteCall();
    if (!call) this.held.ask(this.hasCall);
  }

  /** The phone may close the app at any moment: it knows which call is on. */
  private noteCall(): void {
    const call = this.state();
    void (call ? this.device.set('live-call', { id: call.rdv.id, since: Date.now() }) : this.device.remove('live-call'));
  }

  /** A patient is announced: his phone, or this one, has a new connection. */
  private meet({ event, user }: PresenceChange): void {
    if (event === 'patient left' || !user) return;
    const call = this.state();
    const unheard = this.unheard();
    if (isOf(call, user)) {
      // Without a connection this call rang nowhere, or the patient's answer wasn't heard.
      if (!this.participantInRoom()) this.ring({ ...call, stage: call.stage === 'room' ? 'room' : 'ringing' });
    } else if (isOf(unheard, user)) {
      this.unheard.set(null);
      this.socket.emit('end_call_jitsi', { user: peer(unheard.rdv), SenderSocket: unheard.ring, jitsi: true });
    }
  }

  /**
   * The app was closed. If that was during a call, the patient's phone may still ring, or she sits in the room: it rings her again.
   * Else the doctor is asked what he hadn't answered yet.
   */
  private async resume(): Promise<void> {
    const here = stillHere();
    await this.firstScreen.settled;
    const known = this.held.forgetClosed();
    const before = await this.device.get('live-call');
    const rest = (before?.since ?? 0) + aMinute - Date.now();
    const patient = this.waiting.pipe(
      map((users) => before && users?.find((user) => same(user, before))),
      filter(Boolean),
    );
    const rdv = rest > 0 && (await firstValueFrom(merge(patient, timer(rest))));
    if (rdv && here() && !this.state()) return this.call(rdv);
    await known;
    this.held.ask(this.hasCall);
    // Once he has been back, the next start leads home.
    this.waiting.pipe(filter(Boolean), take(1)).subscribe(() => here() && this.noteCall());
  }

  /** Rings a waiting patient. During a call it leads back to that call, whichever patient was tapped. */
  call(rdv: TeleconsultRecord): void {
    const call = this.state();
    if (this.participantInRoom()) return this.conference.makeWhole();
    // The screen may not have loaded at the first tap: without it nobody can end the ringing.
    if (call && call.stage !== 'room') return this.toCall();
    this.unheard.set(null);
    this.mic.set(true);
    this.video.set(true);
    const identity = this.auth.medecin()?.data;
    // Patients stay listed while the doctor is offline.
    if (identity) this.socket.connectSocket(identity);
    this.ring({ rdv, stage: 'ringing' });
    this.toCall();
  }

  private toCall(): void {
    void this.navigation.navigateForward('/doctor-call', { skipLocationChange: true });
  }

  /** Rings on all phones with which the patient waits. */
  private ring(call: DoctorCall): void {
    const ring = this.socket.ioSocket.id;
    this.setCall({ ...call, ring });
    // The key of the doctor's session stays on this phone.
    const { id_token: _, ...from } = this.auth.medecin()?.data ?? {};
    this.socket.emit('make_call', { from, to: call.rdv.patient, ioSocket: ring });
  }

  /** Ends the ringing on the patient's phones; `closed`, the number of a consultation that is over, ends the patient's waiting too. */
  silence(rdv: WithPatient, closed?: RecordId): void {
    this.socket.emit('end_call', { user: peer(rdv), from: `dr${this.doctorAccount.id}`, jitsi: false, closed });
  }

  /** The doctor gives up; a message tells the patient of the missed call. */
  async end(): Promise<void> {
    const call = this.state();
    if (!call) return;
    void this.requests.write(
      'inbox/',
      { action: 'send', id: this.auth.medecin()?.data.id_login, to: call.rdv.id_login_patient, msg: 'appel manqué' },
      { quiet: true },
    );
    this.stopRinging();
    await this.toWaitingRoom();
  }

  /** Gives up a call before the patient is in the video room. */
  stopRinging(): void {
    const call = this.state();
    if (!call || call.stage === 'room') return;
    this.setCall(null);
    if (this.socket.ioSocket.id) this.silence(call.rdv);
    else this.unheard.set(call);
  }

  /** Opens the conversation with the patient. */
  chat({ id_login_patient, patient }: TeleconsultRecord): void {
    void this.panels.chat({ id: String(id_login_patient ?? ''), nom: patient.name, specialite: '', img: '' });
  }

  detail({ id }: TeleconsultRecord): void {
    void this.panels.patientFile(id);
  }

  toWaitingRoom(): Promise<unknown> {
    return this.dashboard.open(panes.waitingRoom);
  }

  /** A patient has answered on one phone: his others fall silent. A signal that names no patient is about the current call. */
  private answered(signal?: CallSignal): void {
    const call = this.state();
    if (!call || (signal?.data && !isWith(call, signal.data))) return;
    if (signal?.data) this.silence(call.rdv);
    if (call.stage !== 'ringing') return;
    // Some servers tell only with the patient's arrival which phone of the practice has reached him.
    if (signal?.data && (signal.SenderSocket ?? call.ring) !== call.ring) this.giveWay();
    else this.setCall({ ...call, stage: 'joining' });
  }

  /** Somebody else of the practice has reached the patient. */
  private giveWay(): void {
    this.setCall(null);
    void this.toWaitingRoom();
    void this.popUps.toast('Ce patient est déjà en consultation');
  }

  /** A patient is in the video room: the doctor follows the one whom this phone rings. */
  private enter(signal: CallSignal): void {
    const call = this.state();
    const { data, SenderSocket } = signal;
    if (!call || !isWith(call, data)) return this.anotherEntered(signal);
    const rangHere = SenderSocket === call.ring;
    if (!rangHere && call.stage === 'joining') this.giveWay();
    if (!rangHere || call.stage === 'room') return;
    this.silence(call.rdv);
    this.setCall({ ...call, stage: 'room' });
    this.loadJitsiMeet(call.rdv, data);
    // A panel with unsaved notes may be open: the small room beside it shows the doctor that he is on the air.
    if (this.popUps.shown.size) void this.conference.makeSmall();
  }

  /** A patient whom this phone doesn't ring is in the video room. */
  private anotherEntered({ data, SenderSocket }: CallSignal): void {
    const call = this.state();
    // A signal without a name was about this patient, and not about the one whom the phone rings.
    if (call?.stage === 'joining') this.setCall({ ...call, stage: 'ringing' });
    // The patient answered as this phone gave up, and must not sit in the room alone.
    if (data && SenderSocket === this.socket.ioSocket.id)
      this.socket.emit('end_call_jitsi', { user: peer(data), SenderSocket, jitsi: true });
  }

  /** The doctor enters the video room that the patient's answer names, and goes on to his waiting room beside it. */
  private loadJitsiMeet(rdv: TeleconsultRecord, callInfo: TeleconsultRecord): void {
    const { lastname, firstname, image } = this.doctorAccount.medecinData() ?? {};
    let counted: number | null = null;
    let beats: ReturnType<typeof setInterval> | undefined;
    const count = () => {
      const now = Date.now();
      this.noteCall();
      this.held.talked(rdv, now - (counted ?? now));
      counted = now;
    };
    const entry = {
      // Older apps name no room: the patient is in the one that is named by the key.
      room: callInfo.jitsi || callInfo.key,
      subject: rdv.patient.name,
      name: [lastname, firstname].filter(Boolean).join(' '),
      image,
      pipmode: true,
      audio: this.mic(),
      video: this.video(),
    };
    this.videoRoom.open(entry, {
      onConferenceJoined: () => {
        count();
        // The room joins again after a lost connection.
        beats ??= setInterval(count, beat);
        this.in_call.set(true);
      },
      onConferenceLeft: () => {
        this.socket.emit('end_call_jitsi', { user: peer(rdv), SenderSocket: this.state()?.ring, jitsi: true });
        this.socket.markCall(peer(rdv), 0);
        this.in_call.set(false);
        this.participantInRoom.set(false);
        clearInterval(beats);
        count();
        // Another patient may be rung already.
        this.setCall(this.state()?.rdv === rdv ? null : this.state());
      },
      onConferenceChatOpen: () => this.chat(rdv),
      onConferenceFichOpen: () => this.detail(rdv),
      onParticipantJoined: () => this.participantInRoom.set(true),
      onParticipantLeft: () => this.participantInRoom.set(false),
    });
    void this.toWaitingRoom();
  }

  /** A patient refuses the call, or has left the video room. Some apps name no patient, but the practice's phone that had rung. */
  private ended({ from, SenderSocket, jitsi }: Omit<CallEndSignal, 'user'>): void {
    const call = this.state();
    if (!call || (from ? from !== peer(call.rdv) : SenderSocket && SenderSocket !== call.ring)) return;
    // A refusal ends the ringing alone; the end of an earlier stay in the video room says nothing about this ring.
    if (jitsi === (call.stage === 'ringing')) return;
    if (call.stage === 'room') return this.videoRoom.close();
    this.stopRinging();
    void this.toWaitingRoom();
  }
}
