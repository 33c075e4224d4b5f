/*
 * Draws one appointment as a narrow row with two actions: a tap on the name hands the event to the
 * host's `presentModal`, and the phone button hands the patient to `CallNumber`. The row changes
 * nothing itself; whatever follows a tap is up to the object passed as `parent`. Its classes and
 * its "Nouveau" mark are both derived from the event and the agenda worker's `loadedAt()`.
 */
import { Component, computed, inject, input } from '@angular/core';
import { callOutline } from 'ionicons/icons';
import type { AgendaEvent } from '../../../records/agenda';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { AgendaWorkerService } from '../../agenda-worker.service';
import { bookedOn, eventLook } from '../../event-look';
import type { CardsHost } from '../../listevent/cards-host';

/** An appointment in one line of a calendar, with the patient's phone number. */
@Component({
  selector: 'app-event',
  imports: [IonIcon],
  template: `
    @let event = displayEvent().event;
    <button type="button" class="plain grow" (click)="parent().presentModal(event)">
      <strong dir="auto">{{ event.name }}</strong>
      <span>N° : {{ event.patient.phone }}</span>
    </button>
    @if (isTodaybetween()) {
      <span class="new">Nouveau</span>
    }
    @if (event.online) {
      <i class="logo"></i>
    }
    <button type="button" class="plain call" aria-label="Appeler" (click)="parent().CallNumber(event.patient)"
      ><ion-icon [icon]="icon"
    /></button>
  `,
  styleUrls: ['../../event-look.css', '../../../agenda/agenda-calendar/marks.css'],
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 5px;
      block-size: 36px;
      border-inline-start: 8px solid var(--stripe, var(--vantu-line));
      border-radius: 3px;
      background: var(--behind, var(--vantu-page));
      font-size: 0.75rem;
      line-height: 1.3;
    }
    .plain {
      min-block-size: 0;
    }
    .grow {
      padding-inline-start: var(--space-2);
    }
    strong,
    .grow span {
      display: block;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    strong {
      text-transform: uppercase;
    }
    .new {
      flex: none;
      padding-inline: 6px;
      border-radius: 4px;
      background: var(--vantu-yellow);
      font-weight: 600;
    }
    i {
      flex: none;
      inline-size: 14px;
      block-size: 14px;
      background: center / contain no-repeat;
    }
    .call {
      display: grid;
      flex: none;
      place-items: center;
      inline-size: 36px;
      block-size: 36px;
      border-radius: 50%;
      color: var(--vantu-accent);
      font-size: 20px;
    }
  `,
  host: { dir: 'ltr', lang: 'fr', '[class]': 'look()' },
})
export class EventComponent {
  private readonly worker = inject(AgendaWorkerService);
  /**
   * Angular throws if a required input is read before the host has bound it. Here it is read in
   * the template and in lazy computed values, which run after that.
   */
  readonly displayEvent = input.required<{ event: AgendaEvent }>();
  /**
   * `Required` makes both methods mandatory even if `CardsHost` has them optional, so the template
   * calls them without a check.
   */
  readonly parent = input.required<Required<Pick<CardsHost, 'presentModal' | 'CallNumber'>>>();

  protected readonly icon = callOutline;
  /**
   * Bound to the class of the host element. A look that sets neither `--stripe` nor `--behind`
   * falls back to the line and page colours in the styles.
   */
  protected readonly look = computed(() => eventLook(this.displayEvent().event, null, this.worker.loadedAt()));
  protected readonly isTodaybetween = computed(() => bookedOn(this.displayEvent().event, this.worker.loadedAt()));
}
