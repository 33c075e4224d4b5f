/*
 * Draws four tabs for the views of the agenda, with a raised Google button in the middle. A tap
 * hands the tab's mode to DashboardControls, and the lit tab is read back from AgendaDisplay, so
 * the bar keeps no state of its own. While loadDataEvent() holds, the lit tab shows a spinner in
 * place of its icon, except on Planning. The Google button stays disabled while EventSynth() is
 * empty or a sync is running.
 */
import { Component, inject } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import {
  calendar,
  calendarNumber,
  calendarNumberOutline,
  calendarOutline,
  list,
  listOutline,
  logoGoogle,
  today,
  todayOutline,
} from 'ionicons/icons';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { GoogleCalendarApiService } from '../../agenda/google-calendar-api.service';
import type { AgendaMode } from '../../records/agenda';
import { AppBarComponent } from '../../ui/bars/app-bar/app-bar.component';
import { AppBarTabComponent } from '../../ui/bars/app-bar-tab/app-bar-tab.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DashboardControls } from './dashboard-controls';

/**
 * The mode does three jobs: it is the tracking key, the value compared with AgendaSelectedMode()
 * and the label on screen, so it must be unique and readable. The tab shows icon when lit and
 * outline otherwise.
 */
interface ModeTab {
  mode: AgendaMode;
  icon: string;
  outline: string;
}

/** The bottom bar of doctors who give no teleconsultations: the agenda's views, and the copy into their Google calendar. */
@Component({
  selector: 'app-mode-bar',
  imports: [AppBarComponent, AppBarTabComponent, IonIcon, IonLabel, IonSpinner],
  template: `
    <app-bar>
      @for (one of modes; track one.mode) {
        @let on = display.AgendaSelectedMode() === one.mode;
        @if ($index === 2) {
          <button
            type="button"
            class="plain raised off"
            aria-label="Google Agenda"
            [disabled]="!googleCalendar.EventSynth().length || googleCalendar.syncing()"
            (click)="googleCalendar.GoogleSynth()"
          >
            <ion-icon [icon]="logoGoogle" />
          </button>
        }
        <app-bar-tab [on]="on" (click)="controls.setBottomBarNoTelemed(one.mode)">
          @if (on && controls.loadDataEvent() && one.mode !== 'Planning') {
            <ion-spinner aria-label="Chargement" />
          } @else {
            <ion-icon [icon]="on ? one.icon : one.outline" />
          }
          <ion-label>{{ one.mode }}</ion-label>
        </app-bar-tab>
      }
    </app-bar>
  `,
  styleUrls: ['../../ui/bars/app-bar/raised.css', './bars.css'],
})
export class ModeBarComponent {
  protected readonly controls = inject(DashboardControls);
  protected readonly display = inject(AgendaDisplay);
  protected readonly googleCalendar = inject(GoogleCalendarApiService);
  protected readonly logoGoogle = logoGoogle;
  /**
   * The order counts: the template places the Google button before the entry at index 2, so it
   * stands between Mois and Semaines.
   */
  protected readonly modes: readonly ModeTab[] = [
    { mode: 'Planning', icon: list, outline: listOutline },
    { mode: 'Mois', icon: calendarNumber, outline: calendarNumberOutline },
    { mode: 'Semaines', icon: calendar, outline: calendarOutline },
    { mode: 'Jour', icon: today, outline: todayOutline },
  ];
}
