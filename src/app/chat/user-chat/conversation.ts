import { computed, DestroyRef, inject, type Signal, signal, type WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Latest } from '../../core/latest';
import { isUnread } from '../../core/message-kind';
import { stillHere } from '../../core/personal';
import { RequestFailed } from '../../core/request-failed';
import { UnreadCounts } from '../../core/unread-counts.service';
import { MessageNotices } from '../../live/message-notices.service';
import type { ChatPartner, ConversationRecord, InboxMessageRecord } from '../../records/inbox';
import { arrivals } from '../arrivals';
import { Messages } from '../messages.service';
import { rowsOf } from './message-rows';

/** A screenful comes first, so that it is there at once; the others follow as they come near. */
const screenful = 20;
const step = 50;

/** Ids come as texts and as numbers. */
const idsOf = (messages: readonly InboxMessageRecord[]): ReadonlySet<string> => new Set(messages.map(({ id_inbox }) => String(id_inbox)));

/** The messages with one partner while the screen exists. They come by loading, live and by sending: each is there once. */
export class Conversation {
  private readonly inbox = inject(Messages);
  private readonly unread = inject(UnreadCounts);
  private readonly latest = new Latest();
  /** The session in which the conversation was opened: its messages never go out under the next account. */
  private readonly here = stillHere();
  /** The screen is there, too. Each answer counts: a later question doesn't make anybody wait longer for the first messages. */
  private readonly current = this.latest.start();
  private readonly drawn = signal(screenful);

  /** The latest last. */
  readonly messages = signal<readonly InboxMessageRecord[]>([]);
  /** Who the partner is, as the messages tell it. */
  readonly user = signal<ConversationRecord['user'] | undefined>(undefined);
  readonly state = signal<'loading' | 'failed' | 'ready'>('loading');
  /** Most people read the end of a long conversation: the rest is drawn when they scroll back. */
  readonly rows = computed(() => rowsOf(this.messages(), this.drawn(), this.partner().id));
  readonly hasEarlier = computed(() => this.messages().length > this.drawn());

  constructor(
    private readonly partner: Signal<ChatPartner>,
    private readonly onShow: Signal<boolean>,
  ) {
    inject(DestroyRef).onDestroy(() => this.latest.drop());
    arrivals().subscribe((message) => {
      if (String(message.from_i_login) !== String(partner().id)) return;
      this.add(message);
      if (onShow()) void this.read([message]);
    });
    this.inbox.sent.pipe(takeUntilDestroyed()).subscribe((message) => {
      if (message.to_i_login !== partner().id) return;
      if (message.id_inbox) this.add(message);
      else void this.load();
    });
    inject(MessageNotices)
      .missed.pipe(takeUntilDestroyed())
      .subscribe(() => onShow() && void this.load());
  }

  get draft(): WritableSignal<string> {
    return this.inbox.draft(this.partner().id);
  }

  async load(): Promise<void> {
    const { id, index } = this.partner();
    if (this.state() === 'failed') this.state.set('loading');
    try {
      const { user, messages } = await this.inbox.with(id, index);
      if (!this.current()) return;
      const loaded = messages.reverse();
      this.user.set(user);
      const known = idsOf(loaded);
      this.messages.update((shown) => [...loaded, ...shown.filter(({ id_inbox }) => !known.has(String(id_inbox)))]);
      this.state.set('ready');
      await this.read(loaded);
    } catch {
      // A later load that fails leaves what is there.
      if (this.current() && this.state() === 'loading') this.state.set('failed');
    }
  }

  earlier(): void {
    this.drawn.update((drawn) => drawn + step);
  }

  /** Sends a text, or the address of a file, and shows it once the server has it. */
  async send(text: string): Promise<void> {
    if (!this.here()) throw new RequestFailed('The session has ended.');
    const { id } = this.partner();
    const { draft } = this;
    await this.inbox.send(id, text, {}, this.state() === 'ready' ? idsOf(this.messages()) : undefined);
    // Also when the conversation was left meanwhile. What was typed since stays.
    if (draft() === text) draft.set('');
    void this.inbox.announce(id, text);
  }

  private add(message: InboxMessageRecord): void {
    this.messages.update((shown) => (idsOf(shown).has(String(message.id_inbox)) ? shown : [...shown, message]));
  }

  /** Tells the server that they have been seen, if they were new, and counts the others. */
  private async read(messages: readonly InboxMessageRecord[]): Promise<void> {
    const { id } = this.partner();
    // Whoever comes back to the app has them loaded anew.
    if (document.visibilityState === 'hidden') return;
    if (messages.some((message) => isUnread(message, id))) await this.inbox.markRead(id).catch(() => undefined);
    await this.unread.getPatientNotifaction();
  }
}
