import { Component, computed, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { clockTime, weekdayNumber } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import type { AgendaEvent } from '../../records/agenda';
import type { CalendarEntry, TimeCell } from '../../ui/calendar/calendar';
import { CalendarComponent } from '../../ui/calendar/calendar.component';
import { sameDay } from '../../ui/calendar/calendar-days';
import { AgendaDisplay } from '../agenda/agenda-display';
import { AgendaTaps } from '../agenda/agenda-taps';
import { realStart } from '../agenda-events';
import { AgendaTitleComponent } from '../agenda-title/agenda-title.component';
import { AgendaWorkerService } from '../agenda-worker.service';
import { eventLook } from '../event-look';
import { PracticeHours } from '../practice-hours.service';
import { DrawingDirective } from './drawing.directive';
import { EventBlockComponent } from './event-block.component';
import { EventCardComponent } from './event-card.component';

/** The practice's appointments in a calendar: what each looks like, and what a tap on it does. */
@Component({
  selector: 'app-agenda-calendar',
  imports: [AgendaTitleComponent, CalendarComponent, DrawingDirective, EventBlockComponent, EventCardComponent, IonContent, IonRefresher, IonRefresherContent],
  templateUrl: './agenda-calendar.component.html',
  styleUrls: ['../event-look.css', './agenda-calendar.component.css'],
})
export class AgendaCalendarComponent {
  private readonly popUps = inject(PopUps);
  protected readonly display = inject(AgendaDisplay);
  protected readonly practice = inject(PracticeHours);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);
  readonly calendar = viewChild.required<CalendarComponent<AgendaEvent>>(CalendarComponent);

  protected readonly clockTime = clockTime;
  protected readonly sameDay = sameDay;
  protected readonly weekdayNumber = weekdayNumber;
  protected readonly entries = computed(() => this.worker.eventSource().map((item): CalendarEntry<AgendaEvent> => (
    { start: realStart(item), end: item.endTime, allDay: item.allDay, item }
  )));
  protected readonly slotName = (time: Date) => (this.practice.hours().allDay ? 'Ajouter un rendez-vous' : `Libre, ${clockTime(time)}`);

  protected look(event: AgendaEvent): string {
    return eventLook(event, null, this.worker.loadedAt());
  }

  /** A time of the week that holds more than it can show. */
  protected async presenMultiViewtModal(data: TimeCell<AgendaEvent>): Promise<void> {
    await this.popUps.modal(
      () => import('../multi-event/multi-event.component').then((m) => m.MultiEventComponent), { data, parent: this.taps }, { breakpoints: [0, 0.6, 1], initialBreakpoint: 0.6 },
    );
  }

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    await this.worker.getAllEventInit();
    await refresher.complete();
  }
}
