import { Component, computed, inject, TemplateRef, untracked, viewChild } from '@angular/core';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { eventLook } from '../../appointments/event-look';
import { clockTime, sameDay, weekday } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import type { AgendaEvent } from '../../records/agenda';
import type { Drawings, DrawingTemplates, TimeCell } from '../../ui/dates/calendar/calendar';
import { AgendaTaps } from '../agenda/agenda-taps';
import { DrawingDirective } from './drawing.directive';
import { EventCardComponent } from './event-card.component';
import { eventLabel } from './event-label';

type Drawing<K extends keyof Drawings<AgendaEvent>> = TemplateRef<{ $implicit: Drawings<AgendaEvent>[K] }>;

/**
 * What an appointment looks like in each view of the calendar, and what a tap on it does. A component of its own, since a change
 * around these templates would have all that was drawn with them looked through again.
 */
@Component({
  selector: 'app-agenda-drawings',
  imports: [DrawingDirective, EventCardComponent],
  templateUrl: './agenda-drawings.component.html',
  styleUrls: ['../../appointments/event-look.css', './marks.css', './agenda-drawings.component.css'],
})
export class AgendaDrawingsComponent {
  private readonly popUps = inject(PopUps);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);

  protected readonly clockTime = clockTime;
  protected readonly eventLabel = eventLabel;
  protected readonly sameDay = sameDay;
  /** From Sunday on. */
  protected readonly weekdays = computed(() => [4, 5, 6, 7, 8, 9, 10].map((day) => weekday(new Date(2026, 0, day))));

  private readonly monthDay = viewChild.required<Drawing<'monthDay'>>('monthDay');
  private readonly weekHeader = viewChild.required<Drawing<'weekHeader'>>('weekHeader');
  private readonly weekTime = viewChild.required<Drawing<'weekTime'>>('weekTime');
  private readonly weekAllDay = viewChild.required<Drawing<'weekAllDay'>>('weekAllDay');
  private readonly dayEntry = viewChild.required<Drawing<'dayEntry'>>('dayEntry');
  private readonly dayAllDay = viewChild.required<Drawing<'dayAllDay'>>('dayAllDay');
  /** The templates never change, so they are read once: a followed query would look through all that they have drawn, again and again. */
  readonly templates = computed(() =>
    untracked((): DrawingTemplates<AgendaEvent> => ({
      monthDay: this.monthDay(),
      weekHeader: this.weekHeader(),
      weekTime: this.weekTime(),
      weekAllDay: this.weekAllDay(),
      dayEntry: this.dayEntry(),
      dayAllDay: this.dayAllDay(),
    })),
  );

  protected look(event: AgendaEvent): string {
    return eventLook(event, null, this.worker.loadedAt());
  }

  /** What a bar of the month says where there is room for it. */
  protected inWords({ allDay, name, startTime }: AgendaEvent): string {
    return `${allDay ? '' : clockTime(startTime)} ${name ?? ''}`.trim();
  }

  /** In the week an appointment is its status as a colour, and one mark. */
  protected blockLook(event: AgendaEvent): string {
    const mark = event.telemed ? `camera ${event.payed === 1 ? '' : 'unpaid'}` : event.online ? 'logo' : '';
    return `${this.look(event)} ${mark}`;
  }

  /** Opens the list of a time that holds more appointments than its cell can show. */
  protected async presenMultiViewtModal(data: TimeCell<AgendaEvent>): Promise<void> {
    await this.popUps.modal(
      () => import('../multi-event/multi-event.component').then((m) => m.MultiEventComponent),
      { data, parent: this.taps },
      { breakpoints: [0, 0.6, 1], initialBreakpoint: 0.6 },
    );
  }
}
