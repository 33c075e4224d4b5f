import { NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, ElementRef, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { ListrdvComponent } from '../../appointments/listrdv/listrdv.component';
import { PracticeHours } from '../../appointments/practice-hours.service';
import { changes } from '../../core/changes';
import { DoctorAccount } from '../../core/doctor-account.service';
import { FirstDrawing } from '../../core/first-drawing.service';
import { Session } from '../../core/session.service';
import { SideMenus } from '../../core/side-menus.service';
import { MovableDirective } from '../../ui/bars/movable.directive';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { calendarOutline } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { AgendaCalendarComponent } from '../agenda-calendar/agenda-calendar.component';
import { AgendaHeaderComponent } from '../agenda-header/agenda-header.component';
import { ConfigScheduleComponent } from '../config-schedule/config-schedule.component';
import { AgendaDisplay } from './agenda-display';
import { AgendaStart } from './agenda-start';
import { AgendaTaps } from './agenda-taps';

/**
 * The practice's appointments: a calendar of months, weeks and days, or the planning list. Its pieces share `AgendaDisplay`
 * (what is on show) and `AgendaTaps` (what taps do).
 */
@Component({
  selector: 'app-agenda',
  imports: [
    AgendaCalendarComponent,
    AgendaHeaderComponent,
    ConfigScheduleComponent,
    IonContent,
    IonIcon,
    IonProgressBar,
    ListrdvComponent,
    LoadFailedComponent,
    MovableDirective,
    NgTemplateOutlet,
    SkeletonListComponent,
  ],
  templateUrl: './agenda.page.html',
  styleUrls: ['../../ui/dates/calendar/month-lines.css', './agenda.page.css'],
  host: { dir: 'ltr', lang: 'fr', '(window:focus)': 'comeBack()' },
})
export class AgendaPage {
  protected readonly display = inject(AgendaDisplay);
  protected readonly sideMenus = inject(SideMenus);
  protected readonly practice = inject(PracticeHours);
  protected readonly auth = inject(Session);
  protected readonly start = inject(AgendaStart);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);
  protected readonly doctor = inject(DoctorAccount).medecinData;
  protected readonly framed = inject(FirstDrawing).isFramed;
  protected readonly handle = calendarOutline;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.display.end());
    void this.display.begin().then(() => {
      // On its way together with the appointments. The calendar comes with the practice's home.
      if (this.display.listMode()) import('../../appointments/listrdv/listrdv.component').catch(() => undefined);
    });
    void this.start.loadAgendaConfig();
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Colleagues and patients change appointments while the agenda is on show. Under another page nobody sees it.
    changes('/agenda').subscribe(() => nativeElement.checkVisibility({ visibilityProperty: true }) && this.display.comeBack());
  }

  /** In a browser: a part of the app that didn't come is asked for again only by a new start. */
  protected restart(): void {
    location.reload();
  }

  /** A browser window left open overnight was visible all the time: only its focus tells that the doctor is back. */
  protected comeBack(): void {
    if (!document.hidden) this.display.comeBack();
  }
}
