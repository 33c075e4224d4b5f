/*
 * Draws the top bar and turns its buttons into moves between panes, pop-ups and panels. The
 * session's role decides which buttons exist: a secretary gets her own space, and an arrow back
 * while another pane than the agenda shows, whereas a doctor gets notifications with a mark for
 * unseen ones, and options. The pane on show is held by the shared `Dashboard`, so a change made
 * elsewhere redraws the arrow too. A patient search ends in the agenda, whichever pane it began
 * on.
 */
import { Component, inject } from '@angular/core';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { DoctorNotifications } from '../../agenda/doctor-notifications.service';
import { Dashboard, panes } from '../../core/dashboard.service';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { arrowBack, ellipsisVertical, notificationsOutline, searchOutline, settingsOutline } from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { logo } from '../../ui/pictures/logo';

/** The band at the top: blue for the doctor, white for his secretary, who has no tabs and comes back to the agenda from here. */
@Component({
  selector: 'app-dashboard-header',
  imports: [IonIcon],
  template: `
    <div class="bar" [class.doctor]="!secretary()">
      @if (secretary() && dashboard.index() !== panes.agenda) {
        <button type="button" class="plain icon" aria-label="Retour à l’agenda" (click)="dashboard.select(panes.agenda)"
          ><ion-icon [icon]="icons.arrowBack"
        /></button>
      }
      <ion-icon class="logo" label="Vantu" [icon]="icons.logo" />
      <button type="button" class="plain icon" aria-label="Rechercher un patient" (click)="presentModalSearchBar($event)"
        ><ion-icon [icon]="icons.searchOutline"
      /></button>
      @if (secretary()) {
        <button type="button" class="plain icon" aria-label="Espace secrétaire" (click)="panels.secretarySpace()"
          ><ion-icon [icon]="icons.settingsOutline"
        /></button>
      } @else {
        <button
          type="button"
          class="plain icon"
          [attr.aria-label]="doctorNotifications.unseen() ? 'Notifications, non lues' : 'Notifications'"
          (click)="doctorNotifications.open()"
        >
          <ion-icon [icon]="icons.notificationsOutline" />
          @if (doctorNotifications.unseen()) {
            <i animate.enter="fadeIn" animate.leave="fadeOut"></i>
          }
        </button>
        <button type="button" class="plain icon" aria-label="Options" (click)="presentAgendaParam($event)"
          ><ion-icon [icon]="icons.ellipsisVertical"
        /></button>
      }
    </div>
  `,
  styleUrl: '../../ui/bars/home-bar.css',
  styles: `
    :host {
      display: contents;
    }
    .bar {
      color: var(--vantu-accent);
    }
    .bar.doctor {
      background: var(--vantu-accent);
      box-shadow: none;
      color: #fff;
    }
    .logo {
      margin-inline-start: 12px;
      font-size: 33px;
    }
    i {
      position: absolute;
      inset-block-start: 10px;
      inset-inline-end: 10px;
      inline-size: 11px;
      block-size: 11px;
      border: 2px solid var(--vantu-accent);
      border-radius: 50%;
      background: var(--vantu-yellow);
    }
  `,
})
export class DashboardHeaderComponent {
  /**
   * Protected, not private, because the template reads it; the same holds for the other protected
   * fields.
   */
  protected readonly dashboard = inject(Dashboard);
  protected readonly doctorNotifications = inject(DoctorNotifications);
  protected readonly panels = inject(Panels);
  /**
   * Has to stand above `secretary`: fields are initialised from top to bottom, and that one reads
   * `this.auth` at once.
   */
  private readonly auth = inject(Session);
  private readonly display = inject(AgendaDisplay);
  private readonly popUps = inject(PopUps);
  /**
   * A template reaches only members of its class, so the imported constant is repeated here;
   * `icons` serves the same purpose.
   */
  protected readonly panes = panes;
  protected readonly icons = { arrowBack, ellipsisVertical, logo, notificationsOutline, searchOutline, settingsOutline };
  /**
   * The signal itself is kept, not its value, so the bar follows when the role changes.
   */
  protected readonly secretary = this.auth.isSecretary;

  /** Finds a patient, whose appointments the agenda then shows alone. */
  protected async presentModalSearchBar(event: Event): Promise<void> {
    // The search page's code is loaded when the popover asks for it, not with the header. The
    // method then waits on `closed` for the choice.
    const choice = await this.popUps.popover(
      () => import('../../appointments/searchpage/searchpage.component').then((m) => m.SearchpageComponent),
      { mode: 'Agenda' },
      { event, cssClass: 'wide' },
    ).closed;
    // Closed without a patient, the search leaves both the pane and the agenda as they were.
    if (!choice?.patient) return;
    // A search begun on the inbox, for example, would otherwise give its result to an agenda that
    // isn't on show.
    this.dashboard.select(panes.agenda);
    this.display.lookUp({ patient: choice.patient });
  }

  protected presentAgendaParam(event: Event): void {
    // Unlike the search, nothing here waits for `closed`: what is chosen in this pop-up isn't
    // handled by the header.
    void this.popUps.popover(
      () => import('../agenda-param/agenda-param.component').then((m) => m.AgendaParamComponent),
      {},
      { event, cssClass: 'wide' },
    );
  }
}
