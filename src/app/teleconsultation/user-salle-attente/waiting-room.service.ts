import { computed, inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { changes } from '../../core/changes';
import { Countdown } from '../../core/countdown';
import { Panels } from '../../core/panels';
import { type OpenPopUp, PopUps } from '../../core/pop-ups.service';
import { Notices } from '../../device/notices';
import { type PatientRoomHost, TelemedService } from '../../live/telemed.service';
import type { CallEndSignal, PresenceChange, RoomCall } from '../../records/socket';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { CurrentRecord } from '../current-record.service';
import { isCancelled, isClosed } from '../waiting-time';

/** The doctor's messages replace each other under this id. */
const noticeId = 1;

const patience = 60_000;

/** The patient's session in a waiting room. It outlives the screen: a call rings wherever he is. */
@Service()
export class WaitingRoom implements PatientRoomHost {
  private readonly currentRecord = inject(CurrentRecord);
  private readonly notices = inject(Notices);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);
  private readonly telemed = inject(TelemedService);

  readonly record = this.telemed.teleconsut.asReadonly();
  readonly connected = this.telemed.connected.asReadonly();
  readonly msgs = this.telemed.msgs.asReadonly();
  /** The last message has just come. */
  readonly newMsg = signal(false);
  readonly lastMsg = computed(() => this.msgs().at(-1)?.msg ?? '');
  private readonly bubble = new Countdown();
  /** Whoever rings may have broken down. */
  private readonly unanswered = new Countdown();
  private ringing: Promise<OpenPopUp<unknown>> | null = null;

  constructor() {
    this.telemed.on('user-call', (call) => this.ring(call));
    this.telemed.on('user-changed', (change) => change && this.follow(change));
    this.telemed.on('receive_msg', ({ msg }) => this.tell(msg));
    this.telemed.on('cancel_call', (signal) => this.end(signal));
    changes('/user-agenda').subscribe(() => void this.renew());
  }

  /** Enters the waiting room of this teleconsultation; a session that is live there goes on. */
  enter(record: TeleconsultRecord): void {
    // Also one that has been closed since: there is nothing left to wait for.
    if (String(this.record()?.id) === String(record.id)) return void this.renew();
    if (this.telemed.current_user()) this.telemed.disconnectSocket();
    this.telemed.teleconsut.set(record);
    this.telemed.connectSocket('join', record);
  }

  leave(): void {
    this.telemed.disconnectSocket();
  }

  private async renew(): Promise<void> {
    this.telemed.remember();
    const record = this.telemed.current_user();
    const user = record && (await this.currentRecord.of(record));
    if (user) this.follow({ user });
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
    // The doctor himself may always come in, also while his own phone that broke down still counts as present.
    if (this.telemed.inRoom() && this.telemed.participantInRoom.value && from?.id_secretary) return this.telemed.decline(true);
    this.telemed.SenderSocket.next(ioSocket ?? null);
    if (this.telemed.inRoom()) return this.telemed.meetAgain();
    this.unanswered.start(patience, () => this.stopRinging());
    if (this.ringing) return;
    const ringing = this.popUps.modal(
      () => import('../user-call-reserve/user-call-reserve.component').then((m) => m.UserCallReserveComponent),
      // The key names the room until the server gives it a name of its own.
      { doctor: record.doctor, room: record.jitsi || record.key, parent: this },
      { blocker: true, cssClass: 'ringing' },
    );
    this.ringing = ringing;
    const silence = () => {
      if (this.ringing === ringing) this.ringing = null;
    };
    ringing.closed.then(silence, silence);
  }

  private end({ jitsi, closed, SenderSocket }: CallEndSignal): void {
    const { ringing } = this;
    this.stopRinging();
    // The doctor may have gone on with another phone before he hung up on this one.
    if (jitsi && (!SenderSocket || SenderSocket === this.telemed.SenderSocket.value)) this.telemed.leaveRoom();
    const record = this.record();
    if (record && String(closed) === String(record.id)) this.finish({ ...record, closed: true });
    // Not every server passes on that it was closed.
    else if (!jitsi && !ringing && !this.telemed.inRoom()) void this.renew();
  }

  /** There is nothing left to wait for, and the patient is told. */
  private finish(record: TeleconsultRecord): void {
    this.leave();
    this.telemed.teleconsut.set(record);
  }

  /** Also a screen that is still on its way closes. */
  private stopRinging(): void {
    this.ringing?.then(
      (screen) => screen.close(),
      () => undefined,
    );
  }

  private follow({ user: change }: PresenceChange): void {
    const before = this.telemed.current_user();
    if (!change || !before || String(change.id) !== String(before.id)) return;
    // What a server doesn't repeat stays: without its key nobody can ask for the teleconsultation any more.
    const user = { ...before, ...change };
    // Whoever is with the doctor already goes on talking.
    if (isClosed(user) || (isCancelled(user) && !this.telemed.inRoom())) return this.finish(user);
    this.telemed.teleconsut.set(user);
    this.telemed.current_user.set(user);
  }

  private tell(msg: string): void {
    this.newMsg.set(true);
    this.bubble.start(3000, () => this.newMsg.set(false));
    const inView = document.visibilityState === 'visible' && !this.popUps.shown.size && this.router.url.startsWith('/user-salle-attente');
    if (inView) return;
    const text = msg.split('#')[0] === 'CALL' ? 'Vous avez manqué un appel.' : msg;
    const { doctor = '', id_login_doctor } = this.record() ?? {};
    const about = { type: '/user-chat', detail: JSON.stringify({ id: id_login_doctor }) };
    this.notices
      .show({ id: noticeId, title: doctor, text, sound: 'assets/ringtones/notif.mp3', about })
      .catch((error: unknown) => console.error(error));
  }

  private async chat(): Promise<void> {
    const record = this.record();
    if (record)
      await this.panels.chat({ id: String(record.id_login_doctor ?? ''), nom: record.doctor, specialite: '', img: record.image ?? '' })
        .closed;
  }
}
