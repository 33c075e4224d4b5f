/*
 * Holds the menu rows that act on the practice itself, and leaves the lasting state to shared
 * services. The online switch follows the socket service, while the Google rows follow live values
 * of the device store, so a write to the store is what changes them on screen. Password and access
 * code open panels. The component itself keeps just two short-lived states: whether the Google
 * part is unfolded, and whether a sign-out is running.
 */
import { Component, inject, signal } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { keyOutline, keypadOutline, logoGoogle, logOutOutline, radioOutline } from 'ionicons/icons';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { SocialSignIn } from '../../device/social-sign-in';
import { DeviceStore } from '../../device/store';
import { SocketGlobalService } from '../../live/socket-global.service';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The doctor's presence, his Google account, his password and the lock over his dashboard. */
@Component({
  selector: 'app-practice-options',
  imports: [IonIcon, IonToggle, MenuRowComponent],
  template: `
    @if (doctorAccount.offersVideo()) {
      <div class="row switch">
        <ion-icon [icon]="icons.radioOutline" />
        <ion-toggle class="grow" justify="space-between" [checked]="socket.doctorDispo()" (ionChange)="changeEtat($event.detail.checked)"
          >Statut en ligne</ion-toggle
        >
      </div>
    }
    <button app-menu-row [sign]="icons.logoGoogle" [attr.aria-expanded]="isAgenda()" (click)="isAgenda.set(!isAgenda())"
      >Synch avec google calendar</button
    >
    @if (isAgenda()) {
      <div class="google">
        <ion-toggle justify="space-between" [checked]="!!automatic()" (ionChange)="device.set('googleAutoSynch', $event.detail.checked)"
          >Synchronisation automatique</ion-toggle
        >
        @if (userMail(); as mail) {
          <div class="row">
            <span class="row grow mail"
              ><ion-icon [icon]="icons.logoGoogle" /><span>{{ mail }}</span></span
            >
            <button
              type="button"
              class="plain leave"
              aria-label="Déconnecter le compte Google"
              [disabled]="leaving()"
              (click)="logOutGoogle()"
            >
              <ion-icon [icon]="icons.logOutOutline" />
            </button>
          </div>
        }
      </div>
    }
    <button app-menu-row [sign]="icons.keyOutline" (click)="panels.changePassword()">Changer mot de passe</button>
    <button app-menu-row [sign]="icons.keypadOutline" (click)="showLock()">Code d’accés</button>
  `,
  styles: `
    .switch {
      min-block-size: var(--touch);
      padding: 6px var(--space-3);
    }
    .switch ion-icon {
      flex: none;
      inline-size: 28px;
      color: var(--vantu-accent);
      font-size: 24px;
    }
    .google {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      margin-block-end: var(--space-2);
      padding: var(--space-2) var(--space-3) var(--space-3) 52px;
      border-block: 1px solid var(--vantu-line);
    }
    .google ion-toggle {
      min-block-size: var(--touch);
    }
    .mail {
      padding: var(--space-2) var(--space-3);
      border-radius: var(--radius-full);
      background: var(--vantu-accent-soft);
      overflow-wrap: anywhere;
    }
    .mail span {
      min-inline-size: 0;
    }
    .mail ion-icon {
      flex: none;
      color: var(--vantu-accent);
    }
    .leave {
      display: grid;
      flex: none;
      place-items: center;
      inline-size: var(--touch);
      border-radius: 50%;
      background: var(--vantu-danger-soft);
      color: var(--vantu-danger);
      font-size: 22px;
    }
  `,
})
export class PracticeOptionsComponent {
  private readonly auth = inject(Session);
  /**
   * Open to the template, where the synchronisation toggle writes googleAutoSynch straight to the
   * store; automatic then brings the value back to the toggle.
   */
  protected readonly device = inject(DeviceStore);
  private readonly socialSignIn = inject(SocialSignIn);
  private readonly popUps = inject(PopUps);
  protected readonly doctorAccount = inject(DoctorAccount);
  protected readonly panels = inject(Panels);
  protected readonly socket = inject(SocketGlobalService);
  protected readonly icons = { keyOutline, keypadOutline, logOutOutline, logoGoogle, radioOutline };

  /**
   * Folded at first, and folded again each time the component is made, since nothing stores it.
   */
  protected readonly isAgenda = signal(false);
  /** The Google account that appointments are copied to. */
  protected readonly userMail = this.device.live('googleUser');
  /**
   * The template turns this into a boolean, so a setting that was never stored shows as off.
   */
  protected readonly automatic = this.device.live('googleAutoSynch');
  /**
   * Disables the sign-out button while the work runs, so a second tap can't start another.
   */
  protected readonly leaving = underWay();

  /** The doctor turns his presence on or off. When the connection changes it, the switch moves without coming here. */
  protected changeEtat(online: boolean): void {
    // Connecting needs the doctor's data from the session. If it is missing, even a switch turned
    // on goes to the disconnect branch, so there is no attempt to connect without an identity.
    const identity = this.auth.medecin()?.data;
    if (online && identity) this.socket.connectSocket(identity);
    else this.socket.disconnectSocket();
  }

  protected async logOutGoogle(): Promise<void> {
    await this.leaving.run(async () => {
      try {
        // Google comes first and the store second. Were the stored account cleared before, a
        // failed sign-out would take away the row and with it the button to try again.
        await this.socialSignIn.leaveGoogle();
      } catch {
        // The account stays, and so does its row.
        return;
      }
      // This write removes the row with the address, as userMail follows the stored value. The
      // message waits for it, so success is announced after the account has gone from the store.
      await this.device.set('googleUser', null);
      // Not awaited, so leaving can end without waiting for the message.
      void this.popUps.success('déconnexion réussie du compte Google');
    });
  }

  /** Makes an access code, or removes the present one. */
  protected async showLock(): Promise<void> {
    // The code is read at the moment of the tap, and the negation turns it into the panel's
    // choice: with no code stored the argument is true and one is made, with a stored code it is
    // false and that one is removed.
    await this.panels.accessCode(!(await this.device.get('code')));
  }
}
