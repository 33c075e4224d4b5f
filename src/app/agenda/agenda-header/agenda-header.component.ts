/*
 * Shows two notices above the agenda: a bar with the number of requests waiting for an answer, and
 * a line about a new appointment. The bar's presence is kept apart from its count, so that the
 * calendar below does not jump when the count falls to zero. Whether requests waited is stored on
 * the device, and the next start uses it to reserve the place before the appointments have loaded.
 */
import { Component, computed, effect, inject, linkedSignal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { skip } from 'rxjs';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { screenChangedByItself } from '../../core/second-tap';
import { DeviceStore } from '../../device/store';
import type { CalendarMode } from '../../ui/dates/calendar/calendar';
import { calendarClearOutline, chevronForward, notificationsOutline } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Agenda } from '../agenda.service';
import { AgendaDisplay } from '../agenda/agenda-display';

/** What the practice should know before all else: requests that wait for an answer, and a new appointment. */
@Component({
  selector: 'app-agenda-header',
  imports: [IonIcon],
  template: `
    @if (placed()) {
      <div class="pending">
        @if (pending(); as count) {
          <button type="button" class="plain" (click)="display.lookUp()">
            <ion-icon [icon]="icons.calendarClearOutline" /> <span class="grow">RDV en attente</span> <span class="count">{{ count }}</span>
            <ion-icon [icon]="icons.chevronForward" />
          </button>
        } @else {
          <div [class.none]="worker.loaded()">{{ worker.loaded() ? 'Aucun RDV en attente' : '' }}</div>
        }
      </div>
    }
    @if (agenda.NotifConfig(); as news) {
      <button type="button" class="plain notice" animate.enter="fadeIn" (click)="agenda.RedirectNotification()">
        <ion-icon [icon]="icons.notificationsOutline" /> <span role="status">{{ news.details }}</span>
      </button>
    }
  `,
  styles: `
    .pending {
      padding: var(--space-1) var(--space-2);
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
    .pending > * {
      min-block-size: var(--touch);
      border-radius: var(--radius-small);
      background: var(--agenda-encours);
    }
    .pending > .none {
      display: grid;
      place-items: center;
      background: none;
      color: #fff;
      font-size: 0.9375rem;
    }
    /* Where no request was expected, this bar moves the calendar down: a tap meant for an arrow must not open the list. */
    .pending button {
      animation: untouched 400ms;
    }
    @keyframes untouched {
      from,
      to {
        pointer-events: none;
      }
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
  /** How many requests wait. The planning list shows them itself. */
  protected readonly pending = computed(() => (this.display.listMode() ? 0 : this.worker.EventsDataEnCours().length));
  private readonly device = inject(DeviceStore);
  /**
   * Matters only until the first load; after that `placed` goes by the real count.
   */
  private readonly lastTime = this.device.live('agenda-requests');
  /**
   * The bar has its place from the start if requests waited last time, and keeps it when the last one is answered: the calendar below stays
   * where it is until another view comes.
   */
  protected readonly placed = linkedSignal<{ shown: boolean; some: boolean; view: CalendarMode }, boolean>({
    // While loading, the stored answer stands in for the count. If loading fails before anything
    // has come, `shown` turns false and the reserved place is given up.
    source: () => ({
      shown: !this.display.listMode() && (this.worker.loaded() || !this.worker.failed()),
      some: this.pending() > 0 || (!this.worker.loaded() && !!this.lastTime()),
      view: this.display.mode(),
    }),
    // Say requests waited last time: `some` is true during the load and the bar is placed. If the
    // load brings none, `some` turns false, but the previous value is true and the view is the
    // same, so the bar stays and says that nothing waits. A change from week to month then drops
    // it. Once it is gone, only `some` brings it back.
    computation: ({ shown, some, view }, before) => shown && (some || (!!before?.value && before.source.view === view)),
  });

  constructor() {
    // The line about a new appointment moves all that lies below it, as it comes and as it goes.
    toObservable(computed(() => !!this.agenda.NotifConfig()))
      .pipe(skip(1))
      .subscribe(screenChangedByItself);
    // Reads the list itself and not `pending`, which is 0 in list mode and would store that nobody
    // waits. It is undefined until the load is done, so an unfinished load can't overwrite the
    // answer of last time.
    const waiting = computed(() => (this.worker.loaded() ? this.worker.EventsDataEnCours().length > 0 : undefined));
    effect(() => {
      const some = waiting();
      // False is stored too, or the place would still be reserved after the last request was
      // answered. As `waiting` is a boolean, going from 3 requests to 2 writes nothing.
      if (some !== undefined) void this.device.set('agenda-requests', some);
    });
  }
}
