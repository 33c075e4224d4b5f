import { Component, computed, inject, signal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { DoctorProfiles } from '../../../doctors/doctor-profiles.service';
import { listOf } from '../../../core/form';
import { Session } from '../../../core/session.service';
import { doctorPicture } from '../../../doctors/doctor-picture';
import type { InboxMessageRecord } from '../../../records/inbox';
import { LoadFailedComponent } from '../../../ui/lists/load-failed/load-failed.component';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import { Messages } from '../../messages.service';
import { OlderChatComponent } from '../../older-chat/older-chat.component';
import { conversationWith } from './conversation-with';

/** An older chat of a secretary with her doctor. */
@Component({
  selector: 'app-chat-secretary',
  imports: [IonSpinner, LoadFailedComponent, OlderChatComponent, PageHeaderComponent],
  template: `
    <app-page-header [picture]="img()" [title]="nom()" />
    @if (failed()) {
      <app-load-failed (again)="getMessages()" />
    } @else if (messages(); as messages) {
      <app-older-chat [messages]="messages" [to]="login()" />
    } @else {
      <ion-spinner aria-label="Chargement..." />
    }
  `,
  styles: `ion-spinner { margin: auto }`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class ChatSecretaryComponent {
  private readonly auth = inject(Session);
  private readonly inbox = inject(Messages);
  private readonly profiles = inject(DoctorProfiles);

  protected readonly nom = computed(() => [this.auth.medecinData()?.lastname, this.auth.medecinData()?.firstname].filter(Boolean).join(' '));
  protected readonly img = computed(() => doctorPicture(this.auth.medecinData()?.image));
  /** The doctor's. */
  protected readonly login = signal('');
  protected readonly messages = signal<InboxMessageRecord[] | null>(null);
  protected readonly failed = signal(false);

  constructor() {
    void this.getMessages();
  }

  protected async getMessages(): Promise<void> {
    this.failed.set(false);
    try {
      const [doctor, reply] = await Promise.all([this.profiles.read(this.auth.medecin()?.data.id_doctor ?? ''), this.inbox.ask('get')]);
      const login = String(doctor?.loginid ?? '');
      this.login.set(login);
      this.messages.set(conversationWith(login, listOf<Record<string, unknown>>(reply)[0] ?? {}));
    } catch {
      this.failed.set(true);
    }
  }
}
