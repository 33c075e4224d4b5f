import { Component, computed, inject } from '@angular/core';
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
  imports: [IonIcon],
  template: `
    @if (secretary() && dashboard.index() !== panes.agenda) {
      <button type="button" class="plain" aria-label="Retour à l’agenda" (click)="dashboard.select(panes.agenda)"><ion-icon [icon]="icons.arrowBack" /></button>
    }
    <img [src]="secretary() ? 'assets/img/Logo-Vantu-(font-Blanc).svg' : 'assets/img/Logo-Vantu-(Blanc).svg'" alt="Vantu" height="32" />
    <button type="button" class="plain" aria-label="Rechercher un patient" (click)="agenda.presentModalSearchBar($event)"><ion-icon [icon]="icons.searchOutline" /></button>
    @if (secretary()) {
      <button type="button" class="plain" aria-label="Espace secrétaire" (click)="panels.secretarySpace()"><ion-icon [icon]="icons.settingsOutline" /></button>
    } @else {
      <button type="button" class="plain" [attr.aria-label]="notifications.unseen() ? 'Notifications, non lues' : 'Notifications'" (click)="notifications.open()">
        <ion-icon [icon]="icons.notificationsOutline" />
        @if (notifications.unseen()) { <i animate.enter="fadeIn" animate.leave="fadeOut"></i> }
      </button>
      <button type="button" class="plain" aria-label="Options" (click)="agenda.presentAgendaParam($event)"><ion-icon [icon]="icons.ellipsisVertical" /></button>
    }
  `,
  styles: `
    /* Bare buttons: the framework's bar with its buttons would hold up the first screen. */
    :host { display: flex; position: relative; z-index: var(--layer-above); flex: none; align-items: center; min-block-size: 60px; padding: var(--ion-safe-area-top) 4px 0; background: var(--vantu-card); box-shadow: 0 1px 0 var(--vantu-line); color: var(--vantu-accent) }
    :host(.doctor) { background: var(--vantu-accent); box-shadow: none; color: #fff }
    img { margin-inline: 12px auto }
    button { position: relative; display: grid; place-items: center; inline-size: var(--touch); font-size: 24px }
    i { position: absolute; inset-block-start: 8px; inset-inline-end: 8px; inline-size: 11px; block-size: 11px; border: 2px solid var(--vantu-accent); border-radius: 50%; background: var(--vantu-yellow) }
  `,
  host: { role: 'banner', '[class.doctor]': '!secretary()' },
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
