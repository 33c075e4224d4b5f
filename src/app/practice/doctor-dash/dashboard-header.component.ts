import { Component, computed, inject } from '@angular/core';
import { arrowBack, ellipsisVertical, notificationsOutline, searchOutline, settingsOutline } from '../../ui/first-icons';
import { IonIcon } from '../../ui/ion-icon';
import { Panels } from '../../core/panels.service';
import { Session } from '../../core/session.service';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import { AgendaOperations } from './agenda-operations';
import { Dashboard, panes } from './dashboard';

/** The band at the top: blue for the doctor, white for his secretary, who has no tabs and comes back to the agenda from here. */
@Component({
  selector: 'app-dashboard-header',
  imports: [IonIcon],
  template: `
    <header class="bar" [class.doctor]="!secretary()">
      @if (secretary() && dashboard.index() !== panes.agenda) {
        <button type="button" class="plain icon" aria-label="Retour à l’agenda" (click)="dashboard.select(panes.agenda)"><ion-icon [icon]="icons.arrowBack" /></button>
      }
      <img [src]="secretary() ? 'assets/img/Logo-Vantu-(font-Blanc).svg' : 'assets/img/Logo-Vantu-(Blanc).svg'" alt="Vantu" height="32" />
      <button type="button" class="plain icon" aria-label="Rechercher un patient" (click)="agenda.presentModalSearchBar($event)"><ion-icon [icon]="icons.searchOutline" /></button>
      @if (secretary()) {
        <button type="button" class="plain icon" aria-label="Espace secrétaire" (click)="panels.secretarySpace()"><ion-icon [icon]="icons.settingsOutline" /></button>
      } @else {
        <button type="button" class="plain icon" [attr.aria-label]="notifications.unseen() ? 'Notifications, non lues' : 'Notifications'" (click)="notifications.open()">
          <ion-icon [icon]="icons.notificationsOutline" />
          @if (notifications.unseen()) { <i animate.enter="fadeIn" animate.leave="fadeOut"></i> }
        </button>
        <button type="button" class="plain icon" aria-label="Options" (click)="agenda.presentAgendaParam($event)"><ion-icon [icon]="icons.ellipsisVertical" /></button>
      }
    </header>
  `,
  styleUrl: '../../ui/home-bar.css',
  styles: `
    :host { display: contents }
    .bar { color: var(--vantu-accent) }
    .bar.doctor { background: var(--vantu-accent); box-shadow: none; color: #fff }
    img { margin-inline-start: 12px }
    i { position: absolute; inset-block-start: 10px; inset-inline-end: 10px; inline-size: 11px; block-size: 11px; border: 2px solid var(--vantu-accent); border-radius: 50%; background: var(--vantu-yellow) }
  `,
})
export class DashboardHeaderComponent {
  protected readonly agenda = inject(AgendaOperations);
  protected readonly dashboard = inject(Dashboard);
  protected readonly notifications = inject(DoctorNotifications);
  protected readonly panels = inject(Panels);
  private readonly auth = inject(Session);
  protected readonly panes = panes;
  protected readonly icons = { arrowBack, ellipsisVertical, notificationsOutline, searchOutline, settingsOutline };
  protected readonly secretary = computed(() => !!this.auth.medecin()?.data.id_secretary);
}
