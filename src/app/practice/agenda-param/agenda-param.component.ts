/*
 * Shows the dashboard's pop-up menu and passes each choice on to the service that carries it out.
 * The methods first ask the pop-up to close, and those that open or change another view wait until
 * it has closed. The Google switch is the exception: it writes its setting to the device store
 * directly and leaves the menu open. Nothing is handed back through the pop-up's result.
 */
import { Component, inject } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { logoGoogle, logOutOutline, refreshOutline, settingsOutline, trashOutline } from 'ionicons/icons';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { AgendaStart } from '../../agenda/agenda/agenda-start';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { Dashboard, panes } from '../../core/dashboard.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { LogOut } from '../../core/log-out.service';
import { Panels } from '../../core/panels';
import { PopUp } from '../../core/pop-ups.service';
import { DeviceStore } from '../../device/store';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The dashboard's small menu: the doctor's profile, what can be done with his agenda, and the way out. */
@Component({
  selector: 'app-agenda-param',
  imports: [FallbackPictureDirective, IonIcon, IonToggle, MenuRowComponent],
  template: `
    @if (doctor(); as doctor) {
      <button type="button" class="plain row" (click)="routing()">
        <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="doctor.image" alt="" />
        <span class="grow"
          ><strong dir="auto">{{ doctor.type }}.{{ doctor.lastname }} {{ doctor.firstname }}</strong
          ><br /><span class="soft">Voir votre profil</span></span
        >
      </button>
    }
    <button app-menu-row [sign]="icons.settingsOutline" (click)="routing()">Paramètres</button>
    <button app-menu-row [sign]="icons.refreshOutline" (click)="refresh()">Actualiser</button>
    <button app-menu-row [sign]="icons.trashOutline" (click)="showTrash()">Corbeille</button>
    <div class="row sync">
      <ion-icon [icon]="icons.logoGoogle" />
      <ion-toggle
        class="grow"
        justify="space-between"
        [checked]="!!googleAutoSynch()"
        (ionChange)="device.set('googleAutoSynch', $event.detail.checked)"
        >Synch automatique</ion-toggle
      >
    </div>
    <button app-menu-row class="leave" [sign]="icons.logOutOutline" (click)="LogOut()">Déconnexion</button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      padding: var(--space-2);
    }
    .row {
      min-block-size: var(--touch);
      padding: 6px var(--space-3);
    }
    .sync ion-icon {
      flex: none;
      inline-size: 28px;
      color: var(--vantu-accent);
      font-size: 24px;
    }
    .leave {
      --row-sign: var(--vantu-danger);
      color: var(--vantu-danger);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class AgendaParamComponent {
  private readonly dashboard = inject(Dashboard);
  /**
   * Used by the template too, which stores the switch's new value through it. It must stand above
   * googleAutoSynch, whose initializer reads it.
   */
  protected readonly device = inject(DeviceStore);
  private readonly display = inject(AgendaDisplay);
  /**
   * Differs from the method LogOut by its first letter alone: this is the service, the method is
   * what the template calls.
   */
  private readonly logOut = inject(LogOut);
  private readonly panels = inject(Panels);
  private readonly start = inject(AgendaStart);
  private readonly worker = inject(AgendaWorkerService);
  readonly popUp = inject(PopUp);

  protected readonly icons = { logoGoogle, logOutOutline, refreshOutline, settingsOutline, trashOutline };
  /**
   * While there is no record the template leaves out the row with picture and name; "Paramètres"
   * still leads to the profile.
   */
  protected readonly doctor = inject(DoctorAccount).medecinData;
  /**
   * The template turns the value into a boolean with !!, so a setting that was never stored shows
   * as off.
   */
  protected readonly googleAutoSynch = this.device.live('googleAutoSynch');

  /**
   * Neither call is awaited: the events start loading while the menu is still closing, as no other
   * view has to wait for it.
   */
  protected refresh(): void {
    void this.popUp.close();
    void this.worker.getAllEventInit();
  }

  protected async showTrash(): Promise<void> {
    await this.popUp.close();
    // The agenda's pane is selected before the search is started, so that the deleted appointments
    // appear in the view the user is brought to.
    this.dashboard.select(panes.agenda);
    this.display.lookUp({ defaultmode: 'Supprimé' });
  }

  /** Hours and fees shape the agenda: after a change in the profile the agenda reads them again. */
  protected async routing(): Promise<void> {
    // The method goes on after its own pop-up has closed. That works because the services were
    // injected into fields beforehand; inject() can't be called after an await.
    await this.popUp.close();
    // Waits until the editor is closed. A result of { change: true } starts the read; { change:
    // false } or no result at all leaves the agenda as it is.
    if ((await this.panels.profileEditor().closed)?.change) void this.start.getDetailsMedecin();
  }

  protected async LogOut(): Promise<void> {
    // The menu is gone before the logout begins, so it doesn't lie over whatever the logout shows.
    await this.popUp.close();
    await this.logOut.run();
  }
}
