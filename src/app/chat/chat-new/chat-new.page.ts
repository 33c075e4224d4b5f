/*
 * Shows one conversation read entirely from the address: its name parameter gives the title and
 * its data parameter, a JSON text, the partner's id and the messages. Both are signals over the
 * query parameters, so the page follows when the address changes while it is open.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { listOf, readJson } from '../../core/form';
import type { InboxMessageRecord } from '../../records/inbox';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { OlderChatComponent } from '../older-chat/older-chat.component';

/** An older chat screen: its address brings the whole conversation. */
@Component({
  selector: 'app-chat-new',
  imports: [OlderChatComponent, PageHeaderComponent],
  template: `
    <app-page-header picture="assets/telemed/icon-user.svg" [title]="secondUser()"><small class="soft">Actif</small></app-page-header>
    @for (talk of talks(); track talk.key) {
      <app-older-chat [messages]="talk.messages" [to]="talk.id" [withQuestions]="true" />
    }
  `,
  styles: `
    small {
      margin-inline-end: var(--space-3);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class ChatNewPage {
  private readonly query = toSignal(inject(ActivatedRoute).queryParamMap);
  protected readonly secondUser = computed(() => this.query()?.get('name') || 'Secrétaire');
  /** Another address is another conversation: nothing of the former one stays, not even what was being typed. */
  protected readonly talks = computed(() => {
    const key = this.query()?.get('data') ?? '';
    const talk = readJson<{ id?: string; messages?: unknown }>(key);
    return [{ key, id: String(talk?.id ?? ''), messages: listOf<InboxMessageRecord>(talk?.messages) }];
  });
}
