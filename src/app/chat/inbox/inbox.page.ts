import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { chatbubbleOutline } from 'ionicons/icons';
import { previewOf } from '../../core/message-kind';
import { Panels } from '../../core/panels';
import { stillHere } from '../../core/personal';
import { MessageNotices } from '../../live/message-notices.service';
import type { ConversationRecord, InboxMessageRecord, SecretaryRecord } from '../../records/inbox';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { arrivals } from '../arrivals';
import { ConversationCardComponent } from '../conversation-card.component';
import { asRead, Messages } from '../messages.service';
import { latestFirst } from './latest-first';
import { LeftInbox } from './left-inbox.service';
import { SecretariesComponent, secretaryPicture } from './secretaries.component';

const pageSize = 10;

/** The conversations of a doctor, or of a secretary, and the way to write to the practice's secretaries. */
@Component({
  selector: 'app-inbox',
  imports: [
    ConversationCardComponent,
    EmptyStateComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    PagedListComponent,
    PageHeaderComponent,
    SecretariesComponent,
  ],
  template: `
    @if (!pane()) {
      <app-page-header title="Messages" />
    }
    <ion-content>
      <ion-refresher #refresher slot="fixed" (ionRefresh)="doRefresh(refresher)"><ion-refresher-content /></ion-refresher>
      <div class="column">
        <app-secretaries [secretaries]="secretaries()" (chosen)="new_discuss($event)" />
        @for (conversation of msgSec(); track conversation.id) {
          <button
            app-conversation-card
            attachment="Une pièce jointe"
            [conversation]="conversation"
            [picture]="secretaryPicture"
            [pinned]="true"
            (click)="redirect(conversation)"
            >{{ getName(conversation) }}</button
          >
        }
        <app-paged-list [list]="pages">
          @for (conversation of messages(); track conversation.id; let place = $index) {
            @if (hasCard(conversation)) {
              <button
                app-conversation-card
                attachment="Une pièce jointe"
                [conversation]="conversation"
                [picture]="conversation.user.img"
                (click)="redirect(conversation, place)"
                >{{ conversation.user.name }}</button
              >
            }
          }
          @if (!secretaries().length) {
            <app-empty-state [icon]="bubble" title="Boîte de réception vide" />
          }
        </app-paged-list>
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      gap: var(--space-3);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class InboxPage implements ViewWillEnter {
  private readonly inbox = inject(Messages);
  private readonly leftInbox = inject(LeftInbox);
  private readonly panels = inject(Panels);
  /** Part of another screen, which has its own header. */
  readonly pane = input(false);

  protected readonly bubble = chatbubbleOutline;
  protected readonly secretaryPicture = secretaryPicture;
  protected readonly secretaries = signal<SecretaryRecord[]>([]);
  /** The conversations with the secretaries. */
  protected readonly msgSec = signal<ConversationRecord[]>([]);
  protected readonly pages = new PagedList<ConversationRecord>(
    async (page) => {
      const conversations = await this.inbox.conversations(page);
      // What stands above the list never pushes it away from under a finger.
      await this.above;
      return conversations;
    },
    { pageSize },
  );
  protected readonly messages = computed(() => latestFirst(this.pages.rows()));
  /** The secretaries and their conversations are on their way. */
  private above = Promise.resolve();
  private started = false;
  /** The doctor has no secretary, as far as anybody knows. */
  private alone = false;

  constructor() {
    this.showLast();
    arrivals().subscribe((message) => this.take(message, message.from_i_login));
    this.inbox.sent.pipe(takeUntilDestroyed()).subscribe((message) => this.take(message, message.to_i_login));
    const { read, missed } = inject(MessageNotices);
    read.pipe(takeUntilDestroyed()).subscribe((id) => this.change(id, asRead));
    missed.pipe(takeUntilDestroyed()).subscribe(() => void this.load());
    // As a part of another screen the inbox hears of no entry.
    void this.load();
  }

  /** What was here at the last visit stays until the answer is there. */
  private showLast(): void {
    const last = this.leftInbox.shown();
    if (last) {
      this.secretaries.set(last.secretaries);
      this.msgSec.set(last.theirs);
      this.pages.rows.set(last.others);
      this.alone = !last.secretaries.length;
    }
    const here = stillHere();
    inject(DestroyRef).onDestroy(() => {
      if (here())
        this.leftInbox.shown.set({ secretaries: this.secretaries(), theirs: this.msgSec(), others: this.messages().slice(0, pageSize) });
    });
  }

  ionViewWillEnter(): void {
    if (this.started) void this.load();
    this.started = true;
  }

  protected async doRefresh(refresher: IonRefresher): Promise<void> {
    await this.load();
    await refresher.complete();
  }

  protected async redirect(conversation: ConversationRecord, index?: number): Promise<void> {
    const {
      id,
      user,
      message: [latest],
    } = conversation;
    if (latest && String(latest.from_i_login) === String(id)) {
      // The conversation doesn't wait until its message counts as read.
      void this.inbox.ask('setread', { idi: latest.id_inbox }).then(
        () => this.change(id, asRead),
        () => undefined,
      );
    }
    const secretary = this.isSec(id);
    await this.open({ id, nom: secretary?.name ?? user.name ?? '', img: secretary ? secretaryPicture : (user.img ?? ''), index });
  }

  protected async new_discuss({ id_login, name }: SecretaryRecord): Promise<void> {
    await this.open({ id: id_login, nom: name, img: secretaryPicture });
  }

  protected getName({ id, user }: ConversationRecord): string {
    return this.isSec(id)?.name ?? user.name ?? '';
  }

  /** A secretary's conversation has its card above, once it has been found. */
  protected hasCard({ id, user, message: [latest] }: ConversationRecord): boolean {
    return user.name !== '' && !!latest && previewOf(latest) !== null && !this.msgSec().some((one) => one.id === id);
  }

  private isSec(id: string): SecretaryRecord | undefined {
    return this.secretaries().find(({ id_login }) => id_login === id);
  }

  private async open(partner: { id: string; nom: string; img: string; index?: number }): Promise<void> {
    await this.panels.chat({ ...partner, specialite: '' });
  }

  /** The latest message stands on its partner's card at once; whoever had no card gets one. */
  private take(message: InboxMessageRecord, partner?: string): void {
    const id = String(partner);
    const known = [...this.pages.rows(), ...this.msgSec()].some((one) => String(one.id) === id);
    if (known) this.change(id, (one) => ({ ...one, message: [message, ...one.message] }));
    // An answer that is on its way may be older than the message.
    if (!known || this.pages.state() === 'loading') void this.load();
  }

  private change(id: string, how: (conversation: ConversationRecord) => ConversationRecord): void {
    const changed = (all: readonly ConversationRecord[]) => all.map((one) => (String(one.id) === id ? how(one) : one));
    this.pages.rows.update(changed);
    this.msgSec.update(changed);
  }

  private async load(): Promise<void> {
    const listed = this.pages.renew();
    this.above = this.loadSecretaries();
    await listed;
  }

  /** The secretaries' conversations may lie on any page: they are looked for in the whole list, which isn't kept. */
  private async loadSecretaries(): Promise<void> {
    try {
      // Both at once, unless the doctor seems to have no secretary.
      const asked = this.inbox.secretaries();
      const early = this.alone ? undefined : this.inbox.conversations().catch(() => null);
      const secretaries = await asked;
      const all = secretaries.length ? ((await early) ?? (await this.inbox.conversations())) : [];
      this.alone = !secretaries.length;
      this.secretaries.set(secretaries);
      this.msgSec.set(secretaries.flatMap(({ id_login }) => all.find((one) => one?.id === id_login) ?? []));
    } catch {
      // The failure has been told; without the secretaries the inbox goes on working.
    }
  }
}
