import { inject, Service } from '@angular/core';
import type Pusher from 'pusher-js';
import { Subject } from 'rxjs';
import { environment } from '../../environments/environment';
import { FirstDrawing } from '../core/first-drawing.service';
import { texts } from '../core/language.service';
import { previewOf } from '../core/message-kind';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { UnreadCounts } from '../core/unread-counts.service';
import { MessageNotices } from '../live/message-notices.service';
import type { InboxMessageRecord } from '../records/inbox';
import type { RecordId } from '../records/teleconsult';

/** Loads the channel service's client when the first session needs it. */
@Service()
export class ChannelLibrary {
  private readonly firstDrawing = inject(FirstDrawing);

  async connect(): Promise<Pick<Pusher, 'subscribe' | 'disconnect'>> {
    await this.firstDrawing.done;
    const { default: Client } = await import('pusher-js');
    const { key, cluster, server } = environment.chat;
    const place = server && { wsHost: server.host, wsPort: server.port, wssPort: server.port, wsPath: server.path };
    // An encrypted socket is one of the library's "ws", too: its "wss" is what it tries where a plain one is slow.
    return new Client(key, { cluster, ...place, forceTLS: server?.secure ?? true, enabledTransports: ['ws'], disableStats: true });
  }
}

/** Delivers new chat messages while the app runs: one subscription, to the channel of whoever is signed in. */
@Service()
export class RealtimeChatService {
  private readonly auth = inject(Session);
  private readonly channelLibrary = inject(ChannelLibrary);
  private readonly messageNotices = inject(MessageNotices);
  private readonly requests = inject(Requests);
  private readonly unread = inject(UnreadCounts);
  private readonly texts = texts('msg');
  /** Each message as it comes. */
  readonly chat = new Subject<InboxMessageRecord>();
  private idLogin: string | null = null;
  private client: Promise<Pick<Pusher, 'subscribe' | 'disconnect'>> | null = null;

  constructor() {
    this.auth.ending.subscribe(() => this.close());
    this.messageNotices.missed.subscribe(() => void this.unread.getPatientNotifaction());
    // A phone lets the connection of an app out of view die, and doesn't say so.
    document.addEventListener('visibilitychange', () => {
      if (document.visibilityState === 'visible' && navigator.onLine && this.idLogin) this.messageNotices.missed.next();
    });
  }

  /** Listens to the messages for this log-in; asked again for the same one, it goes on listening. */
  initChannel(idLogin: string): void {
    if (!idLogin || idLogin === this.idLogin) return;
    this.close();
    this.idLogin = idLogin;
    this.client = this.channelLibrary.connect();
    this.client
      .then((client) => {
        const channel = client.subscribe(idLogin);
        channel.bind('chat', ({ message }: { message: RecordId }) => void this.receive(idLogin, message));
        // Until the channel is joined, at the start and after a gap, every message goes by.
        channel.bind('pusher:subscription_succeeded', () => this.messageNotices.missed.next());
      })
      .catch((error: unknown) => {
        console.warn(error);
        if (this.idLogin === idLogin) this.close();
      });
  }

  private close(): void {
    this.client?.then(
      (client) => client.disconnect(),
      () => undefined,
    );
    this.client = null;
    this.idLogin = null;
  }

  private async receive(idLogin: string, id_inbox: RecordId): Promise<void> {
    if (idLogin !== this.idLogin) return;
    const fields = { action: 'getmsg', id: idLogin, id_inbox };
    const [message] = (await this.requests.list<InboxMessageRecord>('inbox/', fields, { quiet: true })) ?? [];
    if (idLogin !== this.idLogin) return;
    // The message couldn't be read by itself, but it is there.
    if (!message) return this.messageNotices.missed.next();
    this.chat.next(message);
    const preview = previewOf(message);
    if (preview)
      this.messageNotices.live({
        id: String(message.from_i_login),
        name: message.from_name ?? '',
        txt: preview.text ?? this.texts().Piece,
      });
    void this.unread.getPatientNotifaction();
  }
}
