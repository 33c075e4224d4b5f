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

/** By then the push of a message has come that was told live. */
const pushDelay = 20_000;

/** Decides whether a message that has just come is announced: once, and never over its own conversation. */
@Service()
export class MessageNotices {
  private readonly socket = inject(SocketGlobalService);
  /** The message that a card announces now. */
  readonly newMsg = personal<ChatBanner | null>(() => null);
  private readonly time = new Countdown();
  private readonly conversations = personal<string[]>(() => []);
  /** When each sender's messages were heard live whose pushes are still to come. */
  private readonly heard = personal(() => new Map<string, number[]>());
  /** Everything from this sender has been read. */
  readonly read = new Subject<string>();
  /** Messages may have come that nobody has heard live: what is on show asks for them. */
  readonly missed = new Subject<void>();

  /** The chat's channel or the waiting room has it. */
  live(message: ChatBanner): void {
    this.heard().set(message.id, [...this.awaited(message.id), performance.now()]);
    this.show(message);
  }

  /** A push tells of a message that is known already, unless the connection was down. Each stands for one. */
  pushed(message: ChatBanner): void {
    const [known, ...others] = this.awaited(message.id);
    this.heard().set(message.id, others);
    if (known !== undefined) return;
    this.missed.next();
    this.show(message);
  }

  private awaited(id: string): number[] {
    return (this.heard().get(id) ?? []).filter((at) => performance.now() - at <= pushDelay);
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
