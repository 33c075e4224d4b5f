import { Component, computed, inject, TemplateRef, viewChild } from '@angular/core';
import { clockTime, weekdayNumber } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import type { AgendaEvent } from '../../records/agenda';
import type { Drawings, DrawingTemplates, TimeCell } from '../../ui/calendar/calendar';
import { sameDay } from '../../ui/calendar/calendar-days';
import { AgendaTaps } from '../agenda/agenda-taps';
import { AgendaWorkerService } from '../agenda-worker.service';
import { eventLook } from '../event-look';
import { DrawingDirective } from './drawing.directive';
import { EventBlockComponent } from './event-block.component';
import { EventCardComponent } from './event-card.component';

type Drawing<K extends keyof Drawings<AgendaEvent>> = TemplateRef<{ $implicit: Drawings<AgendaEvent>[K] }>;

/**
 * What an appointment looks like in each view of the calendar, and what a tap on it does. A component of its own, since a change
 * around these templates would have all that was drawn with them looked through again.
 */
@Component({
  selector: 'app-agenda-drawings',
  imports: [DrawingDirective, EventBlockComponent, EventCardComponent],
  templateUrl: './agenda-drawings.component.html',
  styleUrls: ['../event-look.css', './agenda-drawings.component.css'],
})
export class AgendaDrawingsComponent {
  private readonly popUps = inject(PopUps);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);

  protected readonly clockTime = clockTime;
  protected readonly sameDay = sameDay;
  protected readonly weekdayNumber = weekdayNumber;

  private readonly monthDay = viewChild.required<Drawing<'monthDay'>>('monthDay');
  private readonly weekHeader = viewChild.required<Drawing<'weekHeader'>>('weekHeader');
  private readonly weekTime = viewChild.required<Drawing<'weekTime'>>('weekTime');
  private readonly weekAllDay = viewChild.required<Drawing<'weekAllDay'>>('weekAllDay');
  private readonly dayEntry = viewChild.required<Drawing<'dayEntry'>>('dayEntry');
  private readonly dayAllDay = viewChild.required<Drawing<'dayAllDay'>>('dayAllDay');
  readonly templates = computed((): DrawingTemplates<AgendaEvent> => ({
    monthDay: this.monthDay(), weekHeader: this.weekHeader(), weekTime: this.weekTime(), weekAllDay: this.weekAllDay(), dayEntry: this.dayEntry(), dayAllDay: this.dayAllDay(),
  }));

  protected look(event: AgendaEvent): string {
    return eventLook(event, null, this.worker.loadedAt());
  }

  /** A time of the week that holds more than it can show. */
  protected async presenMultiViewtModal(data: TimeCell<AgendaEvent>): Promise<void> {
    await this.popUps.modal(
      () => import('../multi-event/multi-event.component').then((m) => m.MultiEventComponent), { data, parent: this.taps }, { breakpoints: [0, 0.6, 1], initialBreakpoint: 0.6 },
    );
  }
}
