/*
 * Explains why a permission is wanted, asks the device for it, and moves the wizard to the device
 * test. Asking and declining lead to the same next step through `notNow`, so the permission is an
 * offer and no condition for joining.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { arrowForward } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { underWay } from '../../core/under-way';
import { OverlayPermission } from '../../device/overlay';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { JoinVisit, Step } from './join-visit';

/** Asks for the right to show a call over other apps. */
@Component({
  selector: 'app-permissions-step',
  imports: [IonButton, IonIcon],
  template: `
    <div class="column card">
      <img src="assets/telemed/invitation.svg" alt="" width="220" height="170" />
      <h1>
        {{ texts().AutoriseCall1 }} <span class="app-text-highlight">{{ texts().cam }}</span>{{ texts().AutoriseCall2 }}
        <span class="app-text-highlight">{{ texts().mic }}</span> {{ texts().AutoriseCall3 }}
      </h1>
      <ion-button expand="block" [disabled]="asking()" (click)="callPermisson()">{{ texts().Autorise }}</ion-button>
      <ion-button fill="clear" (click)="notNow()">{{ texts().notNow }} <ion-icon slot="end" class="mirror" [icon]="forward" /></ion-button>
    </div>
  `,
  styleUrl: './steps.css',
})
export class PermissionsStepComponent {
  private readonly overlay = inject(OverlayPermission);
  private readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
  protected readonly forward = arrowForward;
  /**
   * Disables only the button that asks. The other one stays usable while the request is open.
   */
  protected readonly asking = underWay();

  protected async callPermisson(): Promise<void> {
    // The answer isn't read: refused or granted, the wizard goes on.
    await this.asking.run(() => this.overlay.request());
    // The patient may have moved on while the request was open. Without this check a late answer
    // would throw him back to the device test from a later step.
    if (this.visit.step() === Step.Permissions) this.notNow();
  }

  protected notNow(): void {
    this.visit.step.set(Step.DeviceTest);
  }
}
