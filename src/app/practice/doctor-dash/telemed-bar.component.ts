import { Component, computed, inject } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { calendarClear, people, peopleOutline, today, todayOutline, videocam, videocamOutline, wallet, walletOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/ion-icon';
import { SocketGlobalService } from '../../live/socket-global.service';
import { AppBarTabComponent } from '../../ui/app-bar-tab/app-bar-tab.component';
import { AppBarComponent } from '../../ui/app-bar/app-bar.component';
import { Dashboard, panes } from './dashboard';

/** The bottom bar of doctors who give teleconsultations: their waiting room, wallet and list, and the way back to the agenda. */
@Component({
  selector: 'app-telemed-bar',
  imports: [AppBarComponent, AppBarTabComponent, IonIcon, IonLabel, IonSpinner],
  template: `
    <app-bar>
      <app-bar-tab [on]="dashboard.tab() === 'tab1'" (click)="dashboard.setTabsBar('tab1', panes.waitingRoom)">
        <ion-icon [icon]="dashboard.tab() === 'tab1' ? icons.people : icons.peopleOutline" />
        <ion-label class="unseen">Patients en attente</ion-label>
      </app-bar-tab>
      <app-bar-tab [on]="dashboard.tab() === 'tab2'" (click)="dashboard.setTabsBar('tab2', panes.wallet)">
        <ion-icon [icon]="dashboard.tab() === 'tab2' ? icons.wallet : icons.walletOutline" /><ion-label class="unseen">Portefeuille</ion-label>
      </app-bar-tab>
      <button type="button" class="plain raised" [class.off]="!home() && !dashboard.loadDataEvent()" aria-label="Agenda" (click)="dashboard.setMode()">
        @if (dashboard.loadDataEvent()) { <ion-spinner aria-label="Chargement" /> } @else { <ion-icon [icon]="icons.calendarClear" /> }
      </button>
      <app-bar-tab [on]="dashboard.tab() === 'tab3'" (click)="dashboard.setTabsBar('tab3', panes.consultations)">
        <ion-icon [icon]="dashboard.tab() === 'tab3' ? icons.videocam : icons.videocamOutline" /><ion-label class="unseen">Téléconsultations</ion-label>
      </app-bar-tab>
      <app-bar-tab [on]="dashboard.tab() === 'tab4'" (click)="dashboard.gotodayFromTab()">
        @if (dashboard.loadDataEvent() && dashboard.tab() === 'tab4') { <ion-spinner aria-label="Chargement" /> } @else {
          <ion-icon [icon]="dashboard.tab() === 'tab4' ? icons.today : icons.todayOutline" />
        }
        <ion-label class="unseen">Aujourd’hui</ion-label>
      </app-bar-tab>
    </app-bar>
    @if (waiting(); as count) { <span class="badge" role="status">{{ count }}<span class="unseen"> en salle d’attente</span></span> }
  `,
  styleUrls: ['../../ui/app-bar/raised.css', './bars.css'],
  styles: `
    app-bar-tab ion-icon { font-size: 28px }
    .badge { position: absolute; inset-block-start: 4px; inset-inline-start: 10% }
  `,
})
export class TelemedBarComponent {
  protected readonly dashboard = inject(Dashboard);
  private readonly socket = inject(SocketGlobalService);
  protected readonly panes = panes;
  protected readonly icons = { calendarClear, people, peopleOutline, today, todayOutline, videocam, videocamOutline, wallet, walletOutline };
  protected readonly home = computed(() => this.dashboard.tab() === 'tab5' && this.dashboard.index() === panes.agenda);
  /** How many patients the last change has left in the waiting room. */
  protected readonly waiting = computed(() => this.socket.UserNb.value?.nb);
}
