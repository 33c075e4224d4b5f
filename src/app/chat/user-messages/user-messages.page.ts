/*
 * Lists the patient's conversations and opens the tapped one in a panel. Loading goes through
 * getMessages into `messages`, whose value or failure decides between cards, a retry and a
 * spinner. A load is set off by entering the page, by arriving, sent or missed messages, and by
 * the closing of a conversation. Without a signed-in user the template offers the log-in in place
 * of the list.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { NavController } from '@ionic/angular/nav-controller';
import { chatbubblesOutline, lockClosedOutline } from 'ionicons/icons';
import { merge } from 'rxjs';
import { FirstScreen } from '../../core/first-screen.service';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { Reading } from '../../core/reading';
import { Session } from '../../core/session.service';
import { MessageNotices } from '../../live/message-notices.service';
import type { ConversationRecord } from '../../records/inbox';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { arrivals } from '../arrivals';
import { ConversationCardComponent } from '../conversation-card.component';
import { asRead, Messages } from '../messages.service';

/** The patient's conversations. */
@Component({
  selector: 'app-user-messages',
  imports: [ConversationCardComponent, EmptyStateComponent, IonContent, IonSpinner, LoadFailedComponent, PageHeaderComponent],
  template: `
    <app-page-header picture="assets/telemed/inbox.svg" [title]="profile().Messages" />
    <ion-content>
      <div class="column">
        @if (!signedIn()) {
          <app-empty-state [icon]="icons.lockClosedOutline" [title]="texts().connexion" [action]="controls().connecter" (act)="logIn()" />
        } @else if (messages.value(); as conversations) {
          @for (conversation of conversations; track conversation.id) {
            <button
              app-conversation-card
              [forPatient]="true"
              [attachment]="texts().Piece"
              [conversation]="conversation"
              [picture]="conversation.user.img || 'assets/telemed/icon-user.svg'"
              (click)="goTo(conversation)"
              >{{ local(conversation.user, 'name') }}</button
            >
          } @empty {
            <app-empty-state [icon]="icons.chatbubblesOutline" [title]="texts().Aucunm" />
          }
        } @else if (messages.failed()) {
          <app-load-failed (again)="getMessages()" />
        } @else {
          <p class="wait" role="status"><ion-spinner aria-hidden="true" />{{ controls().chargement }}</p>
        }
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      gap: var(--space-3);
    }
    .wait {
      display: grid;
      gap: var(--space-2);
      justify-items: center;
      padding: var(--space-6);
    }
  `,
})
export class UserMessagesPage implements ViewWillEnter {
  private readonly auth = inject(Session);
  private readonly inbox = inject(Messages);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);

  protected readonly texts = texts('msg');
  protected readonly profile = texts('user-profil');
  protected readonly controls = texts('controls');
  protected readonly local = inject(LanguageService).local;
  protected readonly icons = { chatbubblesOutline, lockClosedOutline };
  /**
   * The session fills `medecin` for a patient too, so this tells whether anybody is signed in, not
   * whether it is a doctor.
   */
  protected readonly signedIn = computed(() => !!this.auth.medecin());
  protected readonly messages = new Reading<ConversationRecord[]>();

  constructor() {
    // Whatever the source, the whole list is fetched again rather than patched. takeUntilDestroyed
    // gets no argument here and so needs an injection context, which is why this stands in the
    // constructor.
    merge(arrivals(), this.inbox.sent, inject(MessageNotices).missed)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.getMessages());
    // Goes through ionViewWillEnter rather than straight to getMessages, so that the check for a
    // signed-in user holds here too.
    inject(FirstScreen).whenShownAgain('/user-messages', () => this.ionViewWillEnter());
  }

  ionViewWillEnter(): void {
    if (this.signedIn()) void this.getMessages();
  }

  /**
   * Calls may overlap: `messages` keeps the answer to the latest one, so a slow older answer can't
   * overwrite it. Null entries are dropped because the template reads `id` and `user` of each
   * conversation.
   */
  protected async getMessages(): Promise<void> {
    await this.messages.read(this.inbox.conversations().then((all) => all.filter((one) => one !== null)));
  }

  /**
   * Marking as read and opening the panel run side by side. The list is updated only once the
   * server has agreed, and the entry is found by identity: if a reload has replaced the objects
   * meanwhile, nothing changes here. A failed call is swallowed, and the card stays as it was.
   */
  protected async goTo(conversation: ConversationRecord): Promise<void> {
    const { id, user } = conversation;
    // The conversation doesn't wait until its messages count as read.
    void this.inbox.markRead(id).then(
      () => this.messages.value.update((all) => all?.map((one) => (one === conversation ? asRead(one) : one))),
      () => undefined,
    );
    // Waits until the conversation is closed; only then does the reload below pick up what was
    // written in it.
    await this.panels.chat({ id, nom: this.local(user, 'name'), specialite: '', img: user.img ?? '' }).closed;
    await this.getMessages();
  }

  protected logIn(): void {
    void this.navigation.navigateForward('/new-login');
  }
}
