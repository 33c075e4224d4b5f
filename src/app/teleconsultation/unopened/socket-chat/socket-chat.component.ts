import { afterRenderEffect, Component, computed, DestroyRef, inject, input, OnInit, output, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { attach, callOutline, chatbubblesOutline, close, createOutline, documentTextOutline, downloadOutline, send } from 'ionicons/icons';
import { PopUps } from '../../../core/pop-ups.service';
import { Requests } from '../../../core/requests.service';
import { Session } from '../../../core/session.service';
import { underWay } from '../../../core/under-way';
import { storedAddress } from '../../../core/uploads.service';
import { Files } from '../../../device/files';
import { ChatLog } from '../../../live/chat-log.service';
import type { LiveSocket } from '../../../live/live-socket';
import type { SocketChatEntry, SocketPeerId } from '../../../records/socket';
import { EmptyStateComponent } from '../../../ui/lists/empty-state/empty-state.component';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { LazyImageDirective } from '../../../ui/pictures/lazy-image.directive';
import { ChosenFiles } from '../../chosen-files/chosen-files';
import { lineKind, type Notice } from './chat-line';

/** How one of the two sees the chat. */
export interface ChatSide {
  me: SocketPeerId;
  partner: SocketPeerId;
  socket: Pick<LiveSocket, 'on' | 'emit'>;
  /** What the doctor's notices say to this side; an empty one isn't shown. */
  notices: Record<Notice, string>;
  /** The partner's log-in: his inbox gets a copy of each line. */
  login(): Promise<string>;
}

/** The lines and files between a waiting patient and his doctor, for either of them. */
@Component({
  selector: 'app-socket-chat',
  imports: [EmptyStateComponent, IonButton, IonContent, IonIcon, IonProgressBar, LazyImageDirective],
  templateUrl: './socket-chat.component.html',
  styleUrl: './socket-chat.component.css',
})
export class SocketChatComponent implements OnInit {
  private readonly auth = inject(Session);
  private readonly files = inject(Files);
  private readonly life = inject(DestroyRef);
  private readonly log = inject(ChatLog);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);

  readonly side = input.required<ChatSide>();
  /** The person wants to see what the doctor has sent or changed. */
  readonly followed = output();

  private readonly entries = signal<readonly SocketChatEntry[]>([]);
  protected readonly msgs = computed(() => {
    const { me, partner, notices } = this.side();
    return (
      this.entries()
        // Another person may have written to the same partner on this phone.
        .filter(({ from, to }) => (from === me && to === partner) || (from === partner && to === me))
        .map(({ from, msg }) => ({ msg, own: from === me, kind: lineKind(msg, from.startsWith('dr')) }))
        .filter(({ kind }) => notices[kind as Notice] !== '')
    );
  });
  protected readonly newMsg = signal('');
  protected readonly chosen = new ChosenFiles('telemed_chat');
  protected readonly upload = underWay();
  protected readonly is_dowload = underWay();
  protected readonly icons = {
    attach,
    call: callOutline,
    chatbubblesOutline,
    close,
    documentTextOutline,
    prescription: downloadOutline,
    record: createOutline,
    send,
  };
  private login: Promise<string> = Promise.resolve('');
  private readonly content = viewChild(IonContent);

  constructor() {
    afterRenderEffect(() => {
      if (this.msgs().length) void this.content()?.scrollToBottom(200);
    });
  }

  ngOnInit(): void {
    const { me, partner, socket } = this.side();
    this.login = this.side()
      .login()
      .catch(() => '');
    // What comes from now on isn't in the log that is read now.
    this.life.onDestroy(socket.on('receive_msg', ({ from, msg }) => from === partner && this.show({ from, to: me, msg })));
    void this.log.lines(partner).then((stored) => this.entries.update((entries) => [...stored, ...entries]));
  }

  protected send(): void {
    const msg = this.newMsg();
    if (msg.trim()) {
      // At once, so that a second tap finds nothing to send.
      this.newMsg.set('');
      this.sendMessage(msg).catch(() => {
        if (!this.newMsg()) this.newMsg.set(msg);
      });
    }
    if (this.chosen.list().length) void this.upload.run(() => this.sendFiles());
  }

  /** One line to the partner, to the log of this phone, and to the partner's inbox. */
  private async sendMessage(msg: string): Promise<void> {
    const { me: from, partner: to, socket } = this.side();
    this.show({ from, to, msg });
    this.log.say(socket, { from, to, msg }).catch(console.error);
    await this.requests.write('inbox/', { action: 'send', id: this.auth.medecin()?.data.id_login, to: await this.login, msg });
  }

  /** Each goes out when it is stored; one that isn't stays for another try. */
  private async sendFiles(): Promise<void> {
    await Promise.allSettled(
      this.chosen.list().map(async (one) => {
        const [name = ''] = await this.chosen.upload([one]);
        this.chosen.remove(one);
        this.sendMessage(storedAddress('telemed_chat', name)).catch(() => undefined);
      }),
    );
  }

  protected async download(address: string): Promise<void> {
    await this.is_dowload.run(() => this.files.open(address));
  }

  protected enlarge(address: string): void {
    void this.popUps.pictures([address]);
  }

  private show(entry: SocketChatEntry): void {
    this.entries.update((entries) => [...entries, entry]);
  }
}
