/*
 * Puts the practice's appointments into the shared calendar and reloads them when the user pulls
 * the screen down. What is shown, what a tap does and what has been loaded live in injected
 * services; the class itself adds only the calendar's row heights, the names of free slots and the
 * refresh.
 */
import { Component, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { PracticeHours } from '../../appointments/practice-hours.service';
import { clockTime } from '../../core/dates';
import type { AgendaEvent } from '../../records/agenda';
import { CalendarComponent } from '../../ui/dates/calendar/calendar.component';
import { AgendaDisplay } from '../agenda/agenda-display';
import { AgendaTaps } from '../agenda/agenda-taps';
import { AgendaTitleComponent } from '../agenda-title/agenda-title.component';
import { AgendaDrawingsComponent } from './agenda-drawings.component';

/** The practice's appointments in a calendar. */
@Component({
  selector: 'app-agenda-calendar',
  imports: [AgendaDrawingsComponent, AgendaTitleComponent, CalendarComponent, IonContent, IonRefresher, IonRefresherContent],
  templateUrl: './agenda-calendar.component.html',
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
      min-block-size: 0;
    }
  `,
})
export class AgendaCalendarComponent {
  protected readonly display = inject(AgendaDisplay);
  protected readonly practice = inject(PracticeHours);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);
  /**
   * Readable only once the view exists; before that a required query throws. The type is spelled
   * out because the class passed as the locator can't carry AgendaEvent.
   */
  readonly calendar = viewChild.required<CalendarComponent<AgendaEvent>>(CalendarComponent);

  /** Two blocks one under another, and the number of the others. */
  protected readonly rowsFor = (entries: number) => (entries > 2 ? 2.5 : Math.max(1, entries));
  /**
   * A practice with `allDay` hours has no separate times to offer, so the slot is named by its
   * action instead of its hour.
   */
  protected readonly slotName = (time: Date) => (this.practice.hours().allDay ? 'Ajouter un rendez-vous' : `Libre, ${clockTime(time)}`);

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    // The refresher is completed after the reload, so its spinner lasts until the new appointments
    // are there.
    await this.worker.getAllEventInit();
    await refresher.complete();
  }
}
