/*
 * Shows the appointments of one crowded time cell as a list of cards under a heading with that
 * time. The cell's entries are looked up again by id in the worker before they reach the list, so
 * the cards follow later changes. The cards call back through `host`, which passes the call on to
 * the page behind: the editor and a phone call first close this pane, while a confirmation leaves
 * it open.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import type { CardsHost } from '../../appointments/listevent/cards-host';
import { ListeventComponent } from '../../appointments/listevent/listevent.component';
import { monthDateTime } from '../../core/dates';
import { PopUp } from '../../core/pop-ups.service';
import { titleCase } from '../../core/title-case';
import type { AgendaEvent } from '../../records/agenda';
import type { TimeCell } from '../../ui/dates/calendar/calendar';

/** The appointments of a time at which the week or the day has no room for all. */
@Component({
  selector: 'app-multi-event',
  imports: [IonContent, ListeventComponent],
  template: `
    <h2>{{ displayDate() }}</h2>
    <ion-content
      ><div class="column"><app-listevent [EventsData]="formedData()" [parent]="host" /></div
    ></ion-content>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      block-size: 100%;
    }
    h2 {
      padding: var(--space-5) var(--space-4) var(--space-3);
      background: var(--vantu-card);
      box-shadow: 0 1px 0 var(--vantu-line);
    }
  `,
  host: { dir: 'ltr', lang: 'fr', class: 'ion-page' },
})
export class MultiEventComponent {
  private readonly worker = inject(AgendaWorkerService);
  readonly popUp = inject<PopUp<undefined>>(PopUp, { optional: true });
  readonly data = input.required<TimeCell<AgendaEvent>>();
  /**
   * Required makes the page bring every callback, so `host` can forward without checking for one.
   */
  readonly parent = input.required<Required<CardsHost>>();

  protected readonly displayDate = computed(() => titleCase(monthDateTime(this.data().time)));
  /** The appointments as they are now: one may have been confirmed from here. */
  protected readonly formedData = computed(() => this.data().entries.map(({ item }) => this.worker.event(item.id_appointment) ?? item));

  /** The pane makes room for what its cards open. */
  protected readonly host: CardsHost = {
    presentModal: (event) => this.leave(() => this.parent().presentModal(event)),
    CallNumber: (patient) => this.leave(() => this.parent().CallNumber(patient)),
    // Receives the id of the appointment. The pane stays, and the card shows its new state through
    // formedData.
    Confirmer: (event) => this.parent().Confirmer(event),
  };

  /**
   * Waits until the pane is closed before the next step starts, so that the two don't overlap.
   * Outside a pop-up there is nothing to close and the step runs at once.
   */
  private async leave(next: () => unknown): Promise<void> {
    await this.popUp?.close();
    await next();
  }
}
