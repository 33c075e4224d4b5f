import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Subscription } from 'rxjs';
import { changes } from '../../core/changes';
import { Countdown } from '../../core/countdown';
import { readDate } from '../../core/dates';
import { Panels } from '../../core/panels';
import { personal } from '../../core/personal';
import { PopUps } from '../../core/pop-ups.service';
import { Notices } from '../../device/notices';
import { inView, Rings } from '../../live/rings.service';
import { type PatientRoomHost, TelemedService } from '../../live/telemed.service';
import type { CallEndSignal, PresenceChange, RoomCall } from '../../records/socket';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { CurrentRecord } from '../current-record.service';
import { isCancelled, isClosed } from '../waiting-time';

/** The doctor's messages replace each other. */
const noticeId = 1;

/** How long it rings before the patient's phone asks whether the doctor still calls, and how long the answer may take. */
const [aMinute, patience] = [60_000, 10_000];

/** The patient's session in a waiting room. It outlives the screen: a call rings wherever he is. */
@Service()
export class WaitingRoom implements PatientRoomHost {
  private readonly currentRecord = inject(CurrentRecord);
  private readonly notices = inject(Notices);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly rings = inject(Rings);
  private readonly router = inject(Router);
  private readonly telemed = inject(TelemedService);

  readonly record = this.telemed.teleconsut.asReadonly();
  readonly connected = this.telemed.connected.asReadonly();
  readonly waits = computed(() => !!this.telemed.current_user());
  /** Also where nobody has said whether the doctor is there. */
  readonly canWrite = computed(() => this.waits() && this.connected() !== false);
  readonly msgs = this.telemed.msgs.asReadonly();
  /** The last message has just come. */
  readonly newMsg = personal(() => false);
  readonly lastMsg = computed(() => this.msgs().at(-1)?.msg ?? '');
  private readonly bubble = new Countdown();
  private readonly unanswered = new Countdown();
  private ringing = Subscription.EMPTY;
  /** The last ringing screen has gone. */
  private screenGone: Promise<unknown> = Promise.resolve();
  /** The secretary whose call this is; empty for the doctor's own. */
  private readonly caller = personal(() => '');

  constructor() {
    this.telemed.on('user-call', (call) => this.ring(call));
    this.telemed.on('user-changed', (change) => change && this.follow(change));
    this.telemed.on('receive_msg', ({ msg }) => this.tell(msg));
    this.telemed.on('cancel_call', (signal) => this.end(signal));
    changes('/user-agenda').subscribe(() => void this.renew());
  }

  /** Enters the waiting room of this teleconsultation. A session that is live there goes on, and one that is over stays so. */
  enter(record: TeleconsultRecord): void {
    if (String(this.record()?.id) === String(record.id)) return void this.renew();
    if (this.waits()) this.telemed.disconnectSocket();
    this.telemed.connectSocket('join', record);
  }

  leave(): void {
    this.telemed.disconnectSocket();
  }

  private async renew(): Promise<void> {
    this.telemed.remember();
    const record = this.telemed.current_user();
    const user = record && (await this.currentRecord.of(record));
    if (!user) return;
    this.follow({ user });
    // The practice's list shows the patient with the time that the appointment had at the entry.
    const waiting = this.telemed.inRoom() ? null : this.telemed.current_user();
    if (waiting && readDate(waiting.datetime)?.isSame(readDate(record.datetime)) === false) this.telemed.emit('join', waiting);
  }

  /** The conversation with the doctor. */
  toChat(): void {
    void this.chat();
  }

  /** The medical file of this teleconsultation. */
  showForm(): void {
    const record = this.record();
    if (!record) return;
    const { id, id_doctor, doctor: dr, speciality: specialite, image, antecedents, raison, remarques, files } = record;
    void this.panels.teleconsultation({ id, id_doctor, dr, specialite, image, antecedents, raison, remarques, files });
  }

  private ring({ from, ioSocket }: RoomCall): void {
    const record = this.record();
    if (!record) return;
    const caller = String(from?.id_secretary || '');
    if (this.telemed.inRoom()) return this.meet(caller, ioSocket);
    // Who of the practice rings first gets the patient.
    if (!this.ringing.closed && caller !== this.caller()) return;
    this.take(caller, ioSocket);
    this.unanswered.start(aMinute, () => this.ask());
    if (!this.ringing.closed) return;
    this.ringing = this.rings.start({
      title: record.doctor,
      text: 'Vous appelle pour une consultation vidéo',
      about: { type: '/user-salle-attente' },
    });
    void this.showRinging(this.ringing, record);
  }

  /** In the video room nothing rings: the patient's phone answers at once, and says whose call the patient has taken. */
  private meet(caller: string, ioSocket?: string): void {
    // The doctor may always come in, also while a phone of the doctor's that broke down still counts as present.
    const taken = this.telemed.arriving() || (caller && this.telemed.others());
    if (!taken || caller === this.caller()) this.take(caller, ioSocket);
    this.telemed.meetAgain();
  }

  /** The patient's answer names this phone of the practice. */
  private take(caller: string, ioSocket?: string): void {
    this.caller.set(caller);
    this.telemed.SenderSocket.set(ioSocket ?? null);
  }

  /** The doctor's phone may have broken down. It rings anew for a patient who joins, if it still rings at all. */
  private ask(): void {
    const waiting = this.telemed.current_user();
    if (waiting && !this.ringing.closed) this.telemed.emit('join', waiting);
    this.unanswered.start(patience, () => this.stopRinging());
  }

  private async showRinging(ringing: Subscription, { doctor, jitsi, key }: TeleconsultRecord): Promise<void> {
    await inView();
    await this.screenGone;
    if (ringing.closed) return;
    const screen = this.popUps.modal(
      () => import('../user-call-reserve/user-call-reserve.component').then((m) => m.UserCallReserveComponent),
      // The key names the room until the server gives it a name of its own.
      { doctor, room: jitsi || key, parent: this },
      { lock: true, cssClass: 'ringing' },
    );
    // Also a screen that is still on its way closes.
    ringing.add(() => void screen.then(({ close }) => close()).catch(() => undefined));
    const stop = () => this.stopRinging(ringing);
    this.screenGone = screen.closed.then(stop, stop);
  }

  private end({ jitsi, closed, SenderSocket }: CallEndSignal): void {
    const rang = !this.ringing.closed;
    this.stopRinging();
    // The doctor may have gone on with a second phone before hanging up on the first.
    if (jitsi && (!SenderSocket || SenderSocket === this.telemed.SenderSocket())) this.telemed.leaveRoom();
    const record = this.record();
    // The doctor may have closed it on another phone: a patient who talks to a colleague talks on.
    if (!record || this.talks()) return;
    if (String(closed) === String(record.id)) this.finish({ ...record, closed: true });
    // Not every server passes on that it was closed.
    else if (!jitsi && !rang) void this.renew();
  }

  /** The patient is in the video room, and nobody has left him alone there. */
  private talks(): boolean {
    return this.telemed.inRoom() && this.telemed.others() !== 0;
  }

  /** There is nothing left to wait for, and the patient is told. */
  private finish(record: TeleconsultRecord): void {
    this.leave();
    this.telemed.teleconsut.set(record);
  }

  private stopRinging(ringing = this.ringing): void {
    ringing.unsubscribe();
  }

  private follow({ user: change }: PresenceChange): void {
    const before = this.telemed.current_user();
    if (!change || !before || String(change.id) !== String(before.id)) return;
    // What a server doesn't repeat stays: without its key nobody can ask for the teleconsultation any more.
    // After a 401 the server leaves out the patient's name: the doctor needs the one that is known.
    const { patient, id_login_patient, duree } = before;
    const user = { ...before, ...change, patient, id_login_patient };
    // Minutes that were held before the patient came in end nothing.
    const isOver = isCancelled(user) || (isClosed(user) && Number(user.duree) !== Number(duree));
    // A patient who is with the doctor goes on talking.
    if (isOver && !this.talks()) return this.finish(user);
    this.telemed.teleconsut.set({ ...user, duree });
    // It may have been moved to another day.
    this.telemed.remember();
  }

  private tell(msg: string): void {
    this.newMsg.set(true);
    this.bubble.start(3000, () => this.newMsg.set(false));
    const onShow = document.visibilityState === 'visible' && !this.popUps.shown.size && this.router.url.startsWith('/user-salle-attente');
    if (onShow) return;
    const text = msg.split('#')[0] === 'CALL' ? 'Vous avez manqué un appel.' : msg;
    const { doctor = '', id_login_doctor } = this.record() ?? {};
    const about = { type: '/user-chat', detail: JSON.stringify({ id: id_login_doctor }) };
    this.notices.show({ id: noticeId, title: doctor, text, sound: 'assets/ringtones/notif.mp3', about }).catch(console.error);
  }

  private async chat(): Promise<void> {
    const record = this.record();
    if (record)
      await this.panels.chat({ id: String(record.id_login_doctor ?? ''), nom: record.doctor, specialite: '', img: record.image ?? '' })
        .closed;
  }
}
