import { inject, Service } from '@angular/core';
import { Countdown } from '../core/countdown';
import { texts } from '../core/language.service';
import { personal } from '../core/personal';
import { Session } from '../core/session.service';
import { Sounds } from '../device/sounds';
import type { ReceivedLine, SocketPeerId } from '../records/socket';
import { ChatLog } from './chat-log.service';
import { MessageNotices } from './message-notices.service';
import { SocketGlobalService } from './socket-global.service';
import { TelemedService } from './telemed.service';

/** Tells, on every screen, who comes into the waiting room, who leaves it and what the patients write there. */
@Service()
export class WaitingRoomNotices {
  private readonly auth = inject(Session);
  private readonly socket = inject(SocketGlobalService);
  private readonly telemed = inject(TelemedService);
  private readonly log = inject(ChatLog);
  private readonly messageNotices = inject(MessageNotices);
  private readonly sounds = inject(Sounds);
  private readonly texts = texts('controls');

  private readonly notice = new Countdown();

  /** The notice at the call button, and whether it shows. */
  readonly msg = personal(() => '');
  readonly new_msg = personal(() => false);

  /** Follows both sockets for the rest of the run. */
  start(): void {
    this.socket.UserNb.subscribe(({ action, user }) =>
      this.show(`${user.patient.name} ${action === 'connect' ? 'rejoint' : 'quitte'} votre salle d'attente`),
    );
    this.telemed.doctorCnx.subscribe((there) => this.show(this.texts()[there ? 'docteurArrive' : 'docteurParti']));
    this.socket.on('receive_msg', (line) => this.receive(line));
  }

  private show(msg: string): void {
    this.msg.set(msg);
    this.new_msg.set(true);
    this.notice.start(5000, () => this.new_msg.set(false));
  }

  private receive({ from, msg }: ReceivedLine): void {
    const doctor = this.auth.isAuthenticatedMedecin();
    // The sender's name is also the key under which the line is stored: nothing but a patient's will do.
    if (!doctor || !isPatient(from)) return;
    const to = `dr${doctor}`;
    const waiting = this.socket.users_connected().find((user) => `pt${user.patient.id_patient}` === from);
    if (waiting) this.messageNotices.live({ id: String(waiting.id_login_patient), name: waiting.patient.name, txt: msg });
    this.log.append(from, { from, to, msg }).catch(console.error);
    this.sounds.play('assets/ringtones/notif.mp3');
  }
}

function isPatient(name: unknown): name is SocketPeerId {
  return typeof name === 'string' && /^pt\d+$/.test(name);
}
