import { Component, computed, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { DoctorAccount } from '../../../core/doctor-account.service';
import { listOf } from '../../../core/form';
import { Reading } from '../../../core/reading';
import { doctorPicture } from '../../../doctors/doctor-picture';
import { DoctorProfiles } from '../../../doctors/doctor-profiles.service';
import type { InboxMessageRecord } from '../../../records/inbox';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import { LoadFailedComponent } from '../../../ui/lists/load-failed/load-failed.component';
import { Messages } from '../../messages.service';
import { OlderChatComponent } from '../../older-chat/older-chat.component';
import { conversationWith } from './conversation-with';

/** An older chat of a secretary with her doctor. */
@Component({
  selector: 'app-chat-secretary',
  imports: [IonSpinner, LoadFailedComponent, OlderChatComponent, PageHeaderComponent],
  template: `
    <app-page-header [picture]="img()" [title]="nom()" />
    @if (talk.failed()) {
      <app-load-failed (again)="getMessages()" />
    } @else if (talk.value(); as talk) {
      <app-older-chat [messages]="talk.messages" [to]="talk.login" />
    } @else {
      <ion-spinner aria-label="Chargement..." />
    }
  `,
  styles: `
    ion-spinner {
      margin: auto;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class ChatSecretaryComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly inbox = inject(Messages);
  private readonly profiles = inject(DoctorProfiles);

  protected readonly nom = computed(() =>
    [this.doctorAccount.medecinData()?.lastname, this.doctorAccount.medecinData()?.firstname].filter(Boolean).join(' '),
  );
  protected readonly img = computed(() => doctorPicture(this.doctorAccount.medecinData()?.image));
  /** The doctor's log-in, and what was written with him. */
  protected readonly talk = new Reading<{ login: string; messages: InboxMessageRecord[] }>();

  constructor() {
    this.getMessages();
  }

  protected getMessages(): void {
    void this.talk.read(this.read());
  }

  private async read() {
    const [doctor, reply] = await Promise.all([this.profiles.read(this.doctorAccount.id ?? ''), this.inbox.ask('get')]);
    const login = String(doctor?.loginid ?? '');
    return { login, messages: conversationWith(login, listOf<Record<string, unknown>>(reply)[0] ?? {}) };
  }
}
