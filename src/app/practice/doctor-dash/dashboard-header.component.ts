import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { arrowBack, ellipsisVertical, notificationsOutline, searchOutline, settingsOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/ion-icon';
import { EndpointService } from '../../core/endpoint.service';
import { Panels } from '../../core/panels.service';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import { AgendaOperations } from './agenda-operations';
import { Dashboard, panes } from './dashboard';

/** The band at the top: blue for the doctor, white for his secretary, who has no tabs and comes back to the agenda from here. */
@Component({
  selector: 'app-dashboard-header',
  imports: [IonButton, IonButtons, IonHeader, IonIcon, IonToolbar],
  template: `
    <ion-header [class.doctor]="!secretary()">
      <ion-toolbar>
        @if (secretary() && dashboard.index() !== panes.agenda) {
          <ion-buttons slot="start">
            <ion-button aria-label="Retour à l’agenda" (click)="dashboard.select(panes.agenda)"><ion-icon slot="icon-only" [icon]="icons.arrowBack" /></ion-button>
          </ion-buttons>
        }
        <img animate.enter="fadeIn" [src]="secretary() ? 'assets/img/Logo-Vantu-(font-Blanc).svg' : 'assets/img/Logo-Vantu-(Blanc).svg'" alt="Vantu" height="32" />
        <ion-buttons slot="end">
          <ion-button aria-label="Rechercher un patient" (click)="agenda.presentModalSearchBar($event)"><ion-icon slot="icon-only" [icon]="icons.searchOutline" /></ion-button>
          @if (secretary()) {
            <ion-button aria-label="Espace secrétaire" (click)="panels.secretarySpace()"><ion-icon slot="icon-only" [icon]="icons.settingsOutline" /></ion-button>
          } @else {
            <ion-button [attr.aria-label]="notifications.unseen() ? 'Notifications, non lues' : 'Notifications'" (click)="notifications.open()">
              <ion-icon slot="icon-only" [icon]="icons.notificationsOutline" />
              @if (notifications.unseen()) { <i animate.enter="fadeIn" animate.leave="fadeOut"></i> }
            </ion-button>
            <ion-button aria-label="Options" (click)="agenda.presentAgendaParam($event)"><ion-icon slot="icon-only" [icon]="icons.ellipsisVertical" /></ion-button>
          }
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
  `,
  styles: `
    :host { display: contents }
    ion-toolbar { --padding-start: var(--space-4) }
    ion-button { --color: var(--vantu-accent) }
    .doctor { box-shadow: none }
    .doctor ion-toolbar { --background: var(--vantu-accent) }
    .doctor ion-button { --color: #fff }
    img { display: block }
    i { position: absolute; inset-block-start: 0; inset-inline-end: 0; inline-size: 11px; block-size: 11px; border: 2px solid var(--vantu-accent); border-radius: 50%; background: var(--vantu-yellow) }
  `,
})
export class DashboardHeaderComponent {
  protected readonly agenda = inject(AgendaOperations);
  protected readonly dashboard = inject(Dashboard);
  protected readonly notifications = inject(DoctorNotifications);
  protected readonly panels = inject(Panels);
  private readonly auth = inject(EndpointService);
  protected readonly panes = panes;
  protected readonly icons = { arrowBack, ellipsisVertical, notificationsOutline, searchOutline, settingsOutline };
  protected readonly secretary = computed(() => !!this.auth.medecin()?.data.id_secretary);
}
