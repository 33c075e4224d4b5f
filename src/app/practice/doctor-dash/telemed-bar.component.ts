/*
 * Draws four tabs around a raised agenda button, and a badge with the number of connected users.
 * Three tabs select a pane through Dashboard and light up when its index equals their own pane.
 * The agenda button and the last tab go through DashboardControls instead, which also tells when
 * data is loading, so that a spinner takes the place of their icon. The bar only reads this shared
 * state and derives two values from it.
 */
import { Component, computed, inject } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import {
  calendarClear,
  people,
  peopleOutline,
  today,
  todayOutline,
  videocam,
  videocamOutline,
  wallet,
  walletOutline,
} from 'ionicons/icons';
import { Dashboard, panes } from '../../core/dashboard.service';
import { SocketGlobalService } from '../../live/socket-global.service';
import { AppBarComponent } from '../../ui/bars/app-bar/app-bar.component';
import { AppBarTabComponent } from '../../ui/bars/app-bar-tab/app-bar-tab.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DashboardControls } from './dashboard-controls';

/** The bottom bar of doctors who give teleconsultations: their waiting room, wallet and list, and the way back to the agenda. */
@Component({
  selector: 'app-telemed-bar',
  imports: [AppBarComponent, AppBarTabComponent, IonIcon, IonLabel, IonSpinner],
  template: `
    <app-bar>
      <app-bar-tab [on]="dashboard.index() === panes.waitingRoom" (click)="dashboard.select(panes.waitingRoom)">
        <ion-icon [icon]="dashboard.index() === panes.waitingRoom ? icons.people : icons.peopleOutline" />
        <ion-label class="unseen">Patients en attente</ion-label>
      </app-bar-tab>
      <app-bar-tab [on]="dashboard.index() === panes.wallet" (click)="dashboard.select(panes.wallet)">
        <ion-icon [icon]="dashboard.index() === panes.wallet ? icons.wallet : icons.walletOutline" /><ion-label class="unseen"
          >Portefeuille</ion-label
        >
      </app-bar-tab>
      <button
        type="button"
        class="plain raised"
        [class.off]="!home() && !controls.loadDataEvent()"
        aria-label="Agenda"
        (click)="controls.setMode()"
      >
        @if (controls.loadDataEvent()) {
          <ion-spinner aria-label="Chargement" />
        } @else {
          <ion-icon [icon]="icons.calendarClear" />
        }
      </button>
      <app-bar-tab [on]="dashboard.index() === panes.consultations" (click)="dashboard.select(panes.consultations)">
        <ion-icon [icon]="dashboard.index() === panes.consultations ? icons.videocam : icons.videocamOutline" /><ion-label class="unseen"
          >Téléconsultations</ion-label
        >
      </app-bar-tab>
      <app-bar-tab [on]="controls.today()" (click)="controls.gotodayFromTab()">
        @if (controls.loadDataEvent() && controls.today()) {
          <ion-spinner aria-label="Chargement" />
        } @else {
          <ion-icon [icon]="controls.today() ? icons.today : icons.todayOutline" />
        }
        <ion-label class="unseen">Aujourd’hui</ion-label>
      </app-bar-tab>
    </app-bar>
    @if (waiting(); as count) {
      <span class="badge" role="status">{{ count }}<span class="unseen"> en salle d’attente</span></span>
    }
  `,
  styleUrls: ['../../ui/bars/app-bar/raised.css', './bars.css'],
  styles: `
    app-bar-tab ion-icon {
      font-size: 28px;
    }
    .badge {
      position: absolute;
      inset-block-start: 4px;
      inset-inline-start: 10%;
    }
  `,
})
export class TelemedBarComponent {
  protected readonly controls = inject(DashboardControls);
  protected readonly dashboard = inject(Dashboard);
  private readonly socket = inject(SocketGlobalService);
  /**
   * Templates reach only the members of their class, so the imported constant is repeated here.
   */
  protected readonly panes = panes;
  /**
   * Most pictures come in pairs, the filled one for a lit tab and the outline for the others;
   * calendarClear has no pair, as the raised button changes its class instead.
   */
  protected readonly icons = {
    calendarClear,
    people,
    peopleOutline,
    today,
    todayOutline,
    videocam,
    videocamOutline,
    wallet,
    walletOutline,
  };
  /**
   * The agenda pane alone isn't enough: with today() true the last tab is lit, home is false and
   * the raised button gets the class off. It loses that class when home is true, and also during a
   * load, whatever the pane.
   */
  protected readonly home = computed(() => this.dashboard.index() === panes.agenda && !this.controls.today());
  /**
   * The template tests this count itself, so 0 draws no badge, while 3 draws a badge that reads 3.
   */
  protected readonly waiting = computed(() => this.socket.users_connected().length);
}
