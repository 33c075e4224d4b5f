import { Component, computed, inject, signal } from '@angular/core';
import { IonMenu } from '@ionic/angular/ion-menu';
import { Dashboard, panes } from '../../core/dashboard.service';
import { Session } from '../../core/session.service';
import { SideMenuDirective } from '../../core/side-menus.service';
import { AgendaModeComponent } from '../agenda-mode/agenda-mode.component';

/** The side menu `custom`: how the agenda shows its days. The agenda's own screens open and close it: a swipe doesn't. */
@Component({
  selector: 'app-agenda-menu',
  imports: [AgendaModeComponent, IonMenu, SideMenuDirective],
  template: `
    @if (shown()) {
      <ion-menu
        menuId="custom"
        contentId="main-content"
        side="end"
        type="push"
        aria-label="Affichage"
        [swipeGesture]="false"
        (ionWillOpen)="opened.set(true)"
      >
        @defer (on idle; when opened()) {
          <app-agenda-mode selectedMode="Mois" />
        }
      </ion-menu>
    }
  `,
  styles: `
    ion-menu {
      --width: 85%;
      --max-width: 420px;
    }
  `,
})
export class AgendaMenuComponent {
  private readonly auth = inject(Session);
  private readonly dashboard = inject(Dashboard);
  /** A quick tap, or a busy phone: it can't wait for an idle moment any more. */
  protected readonly opened = signal(false);
  protected readonly shown = computed(() => !!this.auth.isAuthenticatedMedecin() && this.dashboard.index() === panes.agenda);
}
