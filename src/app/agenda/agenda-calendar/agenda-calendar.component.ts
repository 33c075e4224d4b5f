import { Component, computed, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { clockTime, isoDate, readDate } from '../../core/dates';
import type { AgendaEvent } from '../../records/agenda';
import type { CalendarEntry } from '../../ui/calendar/calendar';
import { CalendarComponent } from '../../ui/calendar/calendar.component';
import { AgendaDisplay } from '../agenda/agenda-display';
import { AgendaTaps } from '../agenda/agenda-taps';
import { realStart } from '../agenda-events';
import { AgendaWorkerService } from '../agenda-worker.service';
import { eventLook } from '../event-look';
import { PracticeHours } from '../practice-hours.service';
import { DrawingDirective } from './drawing.directive';

/** The practice's appointments in a calendar: what each looks like, and what a tap on it does. */
@Component({
  selector: 'app-agenda-calendar',
  imports: [CalendarComponent, DrawingDirective, IonContent, IonRefresher, IonRefresherContent],
  templateUrl: './agenda-calendar.component.html',
  styleUrls: ['../event-look.css', './agenda-calendar.component.css'],
})
export class AgendaCalendarComponent {
  protected readonly display = inject(AgendaDisplay);
  protected readonly practice = inject(PracticeHours);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);
  readonly calendar = viewChild.required<CalendarComponent<AgendaEvent>>(CalendarComponent);

  protected readonly clockTime = clockTime;
  protected readonly entries = computed(() => this.worker.eventSource().map((item): CalendarEntry<AgendaEvent> => (
    { start: realStart(item), end: item.endTime, allDay: item.allDay, item }
  )));
  protected readonly slotName = (time: Date) => (this.practice.hours().allDay ? 'Ajouter un rendez-vous' : `Libre, ${clockTime(time)}`);

  protected look(event: AgendaEvent): string {
    return eventLook(event, null, this.worker.loadedAt());
  }

  /** What a screen reader calls an appointment. */
  protected label({ name, startTime, allDay, type }: AgendaEvent): string {
    return [name, !allDay && clockTime(startTime), type].filter(Boolean).join(', ');
  }

  /** Booked today. */
  protected isTodaybetween({ date_insert }: AgendaEvent): boolean {
    return isoDate(readDate(date_insert)) === isoDate(this.worker.loadedAt());
  }

  /** A time line only where the appointment is longer than one consultation. */
  protected long({ startTime, endTime }: AgendaEvent): boolean {
    return (endTime.getTime() - startTime.getTime()) / 60_000 > this.practice.hours().slot;
  }

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    await this.worker.getAllEventInit();
    await refresher.complete();
  }
}
