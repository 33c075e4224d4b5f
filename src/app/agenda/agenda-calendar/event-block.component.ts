/*
 * Draws one appointment of the week as a small coloured button with at most one mark. The colour
 * comes from eventLook as a class on the host, and a teleconsultation's camera takes precedence
 * over the logo of an online booking.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { AgendaEvent } from '../../records/agenda';
import { AgendaWorkerService } from '../agenda-worker.service';
import { eventLook } from '../event-look';
import { eventLabel } from './event-label';

/** An appointment of the week: its status as a colour, and one mark. Hundreds are drawn at once, so they are kept small. */
@Component({
  selector: 'button[appEventBlock]',
  template: `@if (appEventBlock().telemed) { <i class="camera" [class.unpaid]="appEventBlock().payed !== 1"></i> } @else if (appEventBlock().online) { <i class="logo"></i> }`,
  styleUrls: ['../event-look.css', './marks.css'],
  styles: `
    :host { display: grid; place-items: center; flex: 1; inline-size: 100%; min-block-size: 0; padding: 0; border: solid var(--stripe, var(--vantu-line)); border-width: 0 0 0 8px; border-radius: 3px; background: var(--behind, var(--vantu-page)); cursor: pointer }
    i { inline-size: 16px; block-size: 16px }
    :host(:focus-visible) { outline-offset: -3px }
  `,
  host: { type: 'button', '[class]': 'look()', '[attr.aria-label]': 'label()' },
})
export class EventBlockComponent {
  private readonly worker = inject(AgendaWorkerService);
  readonly appEventBlock = input.required<AgendaEvent>();
  /**
   * Depends on the time of the last load as well as on the appointment, so a reload can change the
   * look of an unchanged entry.
   */
  protected readonly look = computed(() => eventLook(this.appEventBlock(), null, this.worker.loadedAt()));
  /**
   * The button holds no text, only an icon at most, so this label is all that a screen reader
   * gets.
   */
  protected readonly label = computed(() => eventLabel(this.appEventBlock()));
}
