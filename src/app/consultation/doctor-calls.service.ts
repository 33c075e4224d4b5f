import { effect, inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, map } from 'rxjs';
import { Dashboard, panes } from '../core/dashboard.service';
import { DoctorAccount } from '../core/doctor-account.service';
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
import type { RecordId, TeleconsultRecord } from '../records/teleconsult';

export interface DoctorCall {
  readonly rdv: TeleconsultRecord;
  /** `joining`: the patient has answered and is on his way into the room. */
  readonly stage: 'ringing' | 'joining' | 'room';
  /** This phone's connection as it rang: an answer names it, for the practice has several phones. */
  readonly ring?: string;
}

const aMinute = 60_000;

const isOf = (call: DoctorCall | null, id: RecordId): call is DoctorCall => !!call && String(call.rdv.id) === String(id);
const peer = ({ patient }: Pick<TeleconsultRecord, 'patient'>): SocketPeerId => `pt${patient.id_patient}`;

/** The doctor's video calls with his waiting patients. A call outlives the screen from which it was made. */
@Service()
export class DoctorCalls {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly auth = inject(Session);
  private readonly conference = inject(Conference);
  private readonly dashboard = inject(Dashboard);
  private readonly device = inject(DeviceStore);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly videoRoom = inject(VideoRoom);
  private readonly socket = inject(SocketGlobalService);

  private readonly state = personal<DoctorCall | null>(() => null);
  readonly current = this.state.asReadonly();
  /** What the doctor enters the room with. */
  readonly mic = personal(() => true);
  readonly video = personal(() => true);
  /** Given up without a connection: the patient's phone rings on, or he has answered. */
  private readonly unheard = personal<DoctorCall | null>(() => null);
  /** The minutes of each teleconsultation: one that was interrupted goes on counting. */
  private readonly held = personal(() => new Map<string, number>());
  private readonly waiting = toObservable(this.socket.users_connected);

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
    void this.resume();
  }

  /** The phone knows it too: an app that was closed meanwhile leads back. */
  private keep(call: DoctorCall | null): void {
    this.state.set(call);
    this.socket.calling.set(!!call);
    void (call ? this.device.set('live-call', { id: call.rdv.id, since: Date.now() }) : this.device.remove('live-call'));
  }

  /** The patient is announced: he or this phone was away. */
  private meet({ event, user }: PresenceChange): void {
    if (event === 'patient left' || !user) return;
    const [call, unheard] = [this.state(), this.unheard()];
    if (isOf(call, user.id)) {
      // It rang nowhere, or the answer wasn't heard.
      if (!this.socket.participantInRoom()) this.ring({ ...call, stage: call.stage === 'room' ? 'room' : 'ringing' });
    } else if (isOf(unheard, user.id)) {
      this.unheard.set(null);
      this.socket.emit('end_call_jitsi', { user: peer(unheard.rdv), SenderSocket: unheard.ring, jitsi: true });
    }
  }

  /** The app was closed right after it had rung a patient: his phone still rings, or he has answered. */
  private async resume(): Promise<void> {
    const before = await this.device.get('live-call');
    if (!before) return;
    await this.device.remove('live-call');
    const here = stillHere();
    const patient = this.waiting.pipe(
      map((users) => users.find(({ id }) => String(id) === String(before.id))),
      filter(Boolean),
    );
    const rdv = await firstValueFrom(patient);
    if (here() && !this.state() && Date.now() - before.since < aMinute) this.call(rdv);
  }

  /** Rings a waiting patient. While somebody is still in the doctor's room, it leads back there, whoever was tapped. */
  call(rdv: TeleconsultRecord): void {
    const call = this.state();
    if (call?.stage === 'room' && this.socket.participantInRoom()) return this.open(call.rdv, { pipmode: false, son: true, video: true });
    if (call && call.stage !== 'room') return;
    this.unheard.set(null);
    this.mic.set(true);
    this.video.set(true);
    const identity = this.auth.medecin()?.data;
    // Patients stay listed when he goes offline.
    if (identity) this.socket.connectSocket(identity);
    this.ring({ rdv, stage: 'ringing' });
    void this.navigation.navigateForward('/doctor-call', { skipLocationChange: true });
  }

  /** On all phones with which the patient waits. */
  private ring(call: DoctorCall): void {
    const ring = this.socket.ioSocket.id;
    this.keep({ ...call, ring });
    // The session's key stays on this phone.
    const { id_token: _, ...from } = this.auth.medecin()?.data ?? {};
    this.socket.emit('make_call', { from, to: call.rdv.patient, ioSocket: ring });
  }

  /** Ends the ringing; for a consultation that was `closed` the waiting, too. */
  silence(rdv: Pick<TeleconsultRecord, 'patient'>, closed?: RecordId): void {
    this.socket.emit('end_call', { user: peer(rdv), from: `dr${this.doctorAccount.id}`, jitsi: false, closed });
  }

  /** The doctor gives up, and the patient finds the missed call in his messages. */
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

  /** Nobody waits for the patient's answer any more. */
  stopRinging(): void {
    const call = this.state();
    if (!call || call.stage === 'room') return;
    this.keep(null);
    if (this.socket.ioSocket.id) this.silence(call.rdv);
    else this.unheard.set(call);
  }

  /** The conversation with the patient. */
  chat({ id_login_patient, patient }: TeleconsultRecord): void {
    void this.panels.chat({ id: String(id_login_patient ?? ''), nom: patient.name, specialite: '', img: '' });
  }

  detail({ id }: TeleconsultRecord): void {
    void this.panels.patientFile(id);
  }

  toWaitingRoom(): Promise<unknown> {
    return this.dashboard.open(panes.waitingRoom);
  }

  /** The patient's answer, if it is he whom the doctor calls. */
  private callTo(data: CallSignal['data']): DoctorCall | null {
    const call = this.state();
    return call && data && peer(call.rdv) === peer(data) ? call : null;
  }

  /** The patient has answered on one of his phones: the others fall silent. A signal that names nobody is about the current call. */
  private answered(signal?: CallSignal): void {
    const call = signal?.data ? this.callTo(signal.data) : this.state();
    if (!call) return;
    if (signal?.data) this.silence(call.rdv);
    if (call.stage !== 'ringing') return;
    // Which phone he has answered may come with his arrival alone.
    if (signal?.data && (signal.SenderSocket ?? call.ring) !== call.ring) this.giveWay();
    else this.keep({ ...call, stage: 'joining' });
  }

  /** Somebody else of the practice has reached him. */
  private giveWay(): void {
    this.keep(null);
    void this.toWaitingRoom();
    void this.popUps.toast('Ce patient est déjà en consultation');
  }

  /** The patient is in the room, and the doctor follows him. */
  private enter({ data, SenderSocket }: CallSignal): void {
    const call = this.callTo(data);
    if (!call) {
      // It was he, and not the patient whom this phone rings, who was on his way.
      const current = this.state();
      if (current?.stage === 'joining') this.keep({ ...current, stage: 'ringing' });
      // He answered as this phone gave up, and must not sit in the room alone.
      if (data && SenderSocket === this.socket.ioSocket.id)
        this.socket.emit('end_call_jitsi', { user: peer(data), SenderSocket, jitsi: true });
      return;
    }
    if (SenderSocket !== call.ring) return void (call.stage === 'joining' && this.giveWay());
    this.socket.SenderSocket.set(SenderSocket);
    if (call.stage === 'room') return;
    this.silence(call.rdv);
    this.keep({ ...call, stage: 'room' });
    this.socket.callInfo.set(data);
    this.open(call.rdv, { pipmode: true, son: this.mic(), video: this.video() });
    // A panel may lie over it, with notes that aren't saved yet: beside it the doctor sees that he is on the air.
    if (this.popUps.shown.size) void this.conference.makeSmall();
  }

  private open(rdv: TeleconsultRecord, entry: { pipmode: boolean; son: boolean; video: boolean }): void {
    this.socket.loadJitsiMeet(
      { medecinData: this.doctorAccount.medecinData(), patient: rdv.patient, ...entry },
      {
        ask: (minutes) => void this.ask(rdv, Number(minutes)),
        chat: () => this.chat(rdv),
        detail: () => this.detail(rdv),
      },
    );
  }

  /** The patient has declined, or left the room. Some apps don't say who he is, but which of the practice's phones he was talking to. */
  private ended({ from, SenderSocket, jitsi }: Omit<CallEndSignal, 'user'>): void {
    const call = this.state();
    if (!call || (from ? from !== peer(call.rdv) : SenderSocket && SenderSocket !== call.ring)) return;
    // A refusal ends the ringing alone, on whichever phone it came; a room that is left says nothing about the next ring.
    if (jitsi === (call.stage === 'ringing')) return;
    if (call.stage === 'room') return this.videoRoom.close();
    this.stopRinging();
    void this.toWaitingRoom();
  }

  /** The doctor has left the room: is the consultation over? */
  private async ask(rdv: TeleconsultRecord, minutes: number): Promise<void> {
    // An expired session ends once the question is there: he signs in again over it.
    const release = this.auth.hold();
    if (this.state()?.rdv === rdv) this.keep(null);
    const duree = (this.held().get(String(rdv.id)) ?? 0) + minutes;
    this.held().set(String(rdv.id), duree);
    // Signing out ends the room too, and then nobody is left to answer.
    await Promise.resolve();
    if (!this.auth.medecin()) return release();
    await this.popUps.popover(
      () => import('./end-call/end-call.component').then((m) => m.EndCallComponent),
      { id: rdv.id, duree: String(duree), patient: { ...rdv.patient, id_login: rdv.id_login_patient } },
      undefined,
      'endcall',
    );
    release();
  }
}
