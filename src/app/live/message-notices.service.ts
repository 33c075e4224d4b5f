import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { Countdown } from '../core/countdown';
import { personal } from '../core/personal';
import { SocketGlobalService } from './socket-global.service';

/** A message that arrived while the app is open. */
export interface ChatBanner {
  /** The sender's log-in. */
  id: string;
  name: string;
  txt: string;
  img?: string;
  speciality?: string;
}

/** By then a message has come both ways, live and as a push. */
const delay = 20_000;

/** Decides whether a message that has just come is announced: once, and never over its own conversation. */
@Service()
export class MessageNotices {
  private readonly socket = inject(SocketGlobalService);
  /** The message that a card announces now. */
  readonly newMsg = personal<ChatBanner | null>(() => null);
  private readonly time = new Countdown();
  private readonly conversations = personal<string[]>(() => []);
  /** Each sender's messages that have come one way only, and when. */
  private readonly heard = personal(() => new Map<string, { pushed: boolean; at: number }[]>());
  /** Everything from this sender has been read. */
  readonly read = new Subject<string>();
  /** Messages may have come that nobody has heard live: what is on show asks for them. */
  readonly missed = new Subject<void>();

  /** The chat's channel or the waiting room has it. */
  live(message: ChatBanner): void {
    if (this.isNew(message, false)) this.show(message);
  }

  /** What a push tells first may have gone by on a connection that was down. */
  pushed(message: ChatBanner): void {
    if (!this.isNew(message, true)) return;
    this.missed.next();
    this.show(message);
  }

  /** Whichever comes second tells of a message that is known already. Each stands for one. */
  private isNew({ id }: ChatBanner, pushed: boolean): boolean {
    const at = performance.now();
    const heard = (this.heard().get(id) ?? []).filter((one) => at - one.at <= delay);
    const known = heard.findIndex((one) => one.pushed !== pushed);
    this.heard().set(id, known < 0 ? [...heard, { pushed, at }] : heard.filter((_one, index) => index !== known));
    return known < 0;
  }

  /** The conversation with this sender is on show, until the returned function is called. */
  reading(id: string): () => void {
    const conversations = this.conversations();
    conversations.push(id);
    this.read.next(id);
    this.socket.markChat(id, 0);
    if (this.newMsg()?.id === id) this.newMsg.set(null);
    return () => {
      conversations.splice(conversations.indexOf(id), 1);
      this.read.next(id);
    };
  }

  private show(message: ChatBanner): void {
    if (this.conversations().includes(message.id)) return;
    this.socket.markChat(message.id, 1);
    this.newMsg.set(message);
    this.time.start(4000, () => this.newMsg.set(null));
  }
}
