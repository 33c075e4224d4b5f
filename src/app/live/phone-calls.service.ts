import { inject, Service } from '@angular/core';
import { delay, filter, map, merge, NEVER, Observable, ReplaySubject, Subject, take, type TeardownLogic, timer } from 'rxjs';
import { DoctorAccount } from '../core/doctor-account.service';
import { Panels } from '../core/panels';
import { personal, stillHere } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { Session } from '../core/session.service';
import { Conference } from '../device/conference';
import { Sounds } from '../device/sounds';
import type { DoctorProfileRecord } from '../records/doctor-profile';
import type { SessionIdentity } from '../records/session';
import type { PhoneCallRequest } from '../records/socket';
import { inView, Rings } from './rings.service';
import { SocketGlobalService } from './socket-global.service';
import { PhoneLineCall, TelemedService } from './telemed.service';

/** Somebody's own id: a secretary's session also holds her doctor's. */
const ownId = ({ id_secretary, id_doctor }: SessionIdentity): string => id_secretary || id_doctor;

/** How long the caller waits at most until a phone of the practice knows whether it still takes the calls. */
const patience = 2000;
const aMinute = 60_000;

/** The ids of those whose phones take the doctor's calls: the doctor's own where nobody was chosen. */
export const receiversOf = ({ receivers_call }: DoctorProfileRecord, doctor: string): string => String(receivers_call || doctor);

/** What the other side does with a call: takes it, or ends it. */
export type CallAnswer = 'taken' | 'over';

/** The doctor's phone line, on his own phone and on his secretary's. */
@Service()
export class PhoneCalls {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly auth = inject(Session);
  private readonly conference = inject(Conference);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly rings = inject(Rings);
  private readonly socket = inject(SocketGlobalService);
  private readonly sounds = inject(Sounds);
  private readonly telemed = inject(TelemedService);
  /** The last call's screen is on its way: two calls in the same moment open one after the other. */
  private opening: Promise<unknown> = Promise.resolve();
  /** The calls that nobody has answered yet. Some servers tell a phone twice of each. */
  private readonly waiting = personal(() => new Set<string>());
  /** The doctor's record says that this phone doesn't take his calls. */
  private readonly refused = new Subject<void>();

  /**
   * Whether this phone takes the doctor's calls. The secretary's phone rings for the doctor's own calls too, and stays on the line
   * in any case: the doctor may turn his calls on, or hand them to her, at any time. A doctor who doesn't take them leaves the line.
   */
  follow(doctor: DoctorProfileRecord): boolean {
    const identity = this.auth.medecin()?.data;
    const receivers = identity ? receiversOf(doctor, identity.id_doctor).split(',') : [];
    const takesCalls = !!identity && doctor.has_call !== 0 && [ownId(identity), identity.id_doctor].some((id) => receivers.includes(id));
    if (takesCalls || identity?.id_secretary) this.telemed.connectSocket('jointocall', identity, (call) => void this.ring(call));
    // A doctor who still talks on the line would not hear that the patient hangs up.
    else if (!this.conference.isOpen()) this.telemed.disconnect_from_call();
    if (!takesCalls) this.refused.next();
    return takesCalls;
  }

  /**
   * The doctor may have turned his calls off on another phone, or given them to somebody else. A slow answer doesn't keep the caller
   * waiting: it rings meanwhile.
   */
  private async ring(call: PhoneLineCall): Promise<void> {
    const { id } = call.data;
    if (this.isTaken() || (id && this.waiting().has(String(id)))) return;
    const here = stillHere();
    const asked = this.doctorAccount.load({ quiet: true }).then((doctor) => doctor && this.follow(doctor));
    const begin = Promise.race([asked, new Promise((go) => setTimeout(go, patience))]);
    await this.show(
      call,
      begin.then(() => here() && !this.isTaken()),
    );
  }

  /** The doctor is in a consultation, or rings a patient for one: a call that he answers would end it. */
  private isTaken(): boolean {
    return this.conference.isOpen() || this.socket.calling();
  }

  /** The screen of a call, incoming or placed; settles when it is over or was answered. */
  async show({ data, user }: PhoneLineCall, wanted = Promise.resolve(true)): Promise<void> {
    // A caller can give up before the screen is there: while it loads, behind another call's, or behind the lock.
    const answer = new ReplaySubject<CallAnswer>(1);
    const call = this.answers(data).subscribe(answer);
    const waiting = this.waiting().add(String(data.id));
    call.add(() => waiting.delete(String(data.id)));
    const release = this.auth.hold();
    void wanted.then((rings) => rings && call.add(timer(1000).subscribe(() => call.add(this.tone(data)))));
    const shown = this.opening.then(
      // A call that is over needs no screen on the practice's phones; on the patient's, the screen goes on into the room.
      async () => (await wanted) && (await inView()) && (data.to || !call.closed) && this.panels.phoneCall({ data, user, answer }),
    );
    this.opening = shown.catch(() => undefined);
    try {
      const screen = await shown;
      if (screen) await screen.closed;
    } finally {
      call.unsubscribe();
      release();
    }
  }

  private tone({ from, to }: PhoneCallRequest): TeardownLogic {
    if (to) return this.sounds.loop('assets/ringtones/calling.mp3', 0.3);
    // While the app is locked nobody may read who calls.
    const title = this.popUps.locked ? 'Un patient' : from.name;
    return this.rings.start({ title, text: 'Vous appelle pour prendre un rendez-vous', about: {} });
  }

  /** How a call ends, or is taken. It rings until one of both sides acts, however long that takes. */
  private answers({ id, to }: PhoneCallRequest): Observable<CallAnswer> {
    const heard = (signals: TelemedService['cancelCall'], answer: CallAnswer) =>
      signals.pipe(
        filter((signal) => signal.id == null || String(signal.id) === String(id)),
        map(() => answer),
      );
    // During a gap in the connection, or off the line, this phone doesn't hear a caller give up: it would ring for ever.
    const unheard = to ? NEVER : merge(this.refused, this.telemed.gaps.pipe(delay(aMinute))).pipe(map((): CallAnswer => 'over'));
    return merge(heard(this.telemed.cancelCall, 'over'), heard(this.telemed.acceptCall, 'taken'), unheard).pipe(take(1));
  }
}
