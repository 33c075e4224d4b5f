import { Component, inject } from '@angular/core';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { calendarClearOutline, chevronForward, notificationsOutline } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Agenda } from '../agenda.service';
import { AgendaDisplay } from '../agenda/agenda-display';

/** What the practice should know before all else: requests that wait for an answer, and a new appointment. */
@Component({
  selector: 'app-agenda-header',
  imports: [IonIcon],
  template: `
    <!-- The planning list has them on top. The month below stays under the finger, whether some wait or not. -->
    @if (!display.listMode()) {
      <div class="pending">
        @if (worker.EventsDataEnCours().length; as count) {
          <button type="button" class="plain" (click)="display.lookUp()">
            <ion-icon [icon]="icons.calendarClearOutline" /> <span class="grow">RDV en attente</span> <span class="count">{{ count }}</span>
            <ion-icon [icon]="icons.chevronForward" />
          </button>
        } @else if (worker.loaded()) {
          Aucun RDV en attente
        }
      </div>
    }
    @if (agenda.NotifConfig(); as news) {
      <button type="button" class="plain notice" animate.enter="fadeIn" animate.leave="fadeOut" (click)="agenda.RedirectNotification()">
        <ion-icon [icon]="icons.notificationsOutline" /> <span role="status">{{ news.details }}</span>
      </button>
    }
  `,
  styles: `
    .pending {
      display: grid;
      place-items: center;
      min-block-size: calc(var(--touch) + 2 * var(--space-1));
      padding: var(--space-1) var(--space-2);
      color: var(--vantu-ink-soft);
      font-size: 0.9375rem;
    }
    .pending:has(button) {
      background: #4f4f4f;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      inline-size: 100%;
      padding-inline: var(--space-3);
      color: var(--vantu-ink);
      font-size: 0.9375rem;
      font-weight: 600;
    }
    .pending button {
      border-radius: var(--radius-small);
      background: var(--agenda-encours);
    }
    .notice {
      justify-content: center;
      padding-block: var(--space-2);
      background: var(--agenda-encours);
      line-height: 1.3;
      text-transform: capitalize;
    }
    .count {
      min-inline-size: 24px;
      padding-inline: 6px;
      border-radius: 12px;
      background: var(--vantu-card);
      font-size: 0.8125rem;
      line-height: 24px;
      text-align: center;
    }
    ion-icon {
      flex: none;
      font-size: 20px;
    }
  `,
})
export class AgendaHeaderComponent {
  protected readonly display = inject(AgendaDisplay);
  protected readonly agenda = inject(Agenda);
  protected readonly worker = inject(AgendaWorkerService);
  protected readonly icons = { calendarClearOutline, chevronForward, notificationsOutline };
}
