/*
 * Puts the question about notifications to the person, stores the answer on the phone and then
 * closes itself. Both answers go through NotificationChoices and share one busy state, which
 * disables both buttons while a choice is being saved. The pop-up closes without a result, so
 * whoever needs the answer reads it from the stored choices.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { arrowForward } from 'ionicons/icons';
import { PopUp } from '../../../core/pop-ups.service';
import { underWay } from '../../../core/under-way';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { NotificationChoices } from '../notification-choices.service';

/** Asks whether the app may send notifications. */
@Component({
  selector: 'app-notif-on',
  imports: [IonButton, IonContent, IonIcon],
  template: `
    <ion-content>
      <div class="column">
        <img src="assets/telemed/ic-notification.svg" alt="" width="160" height="160" />
        <h1>Autorisation</h1>
        <p>Autorisez-vous Vantu à envoyer des notifications ?</p>
        <ion-button expand="block" [disabled]="saving()" (click)="enableNotifications()">Oui</ion-button>
        <ion-button fill="clear" [disabled]="saving()" (click)="notNow()"
          >Pas maintenant<ion-icon slot="end" class="mirror" [icon]="arrow"
        /></ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      justify-content: center;
      min-block-size: 100%;
      text-align: center;
    }
    img {
      align-self: center;
      animation: ring 2s ease-in-out infinite;
    }
    @keyframes ring {
      0%,
      50%,
      100% {
        rotate: 0deg;
      }
      10%,
      30% {
        rotate: 12deg;
      }
      20%,
      40% {
        rotate: -12deg;
      }
    }
  `,
})
export class NotifOnComponent {
  readonly popUp = inject<PopUp<undefined>>(PopUp);
  private readonly notificationChoices = inject(NotificationChoices);
  protected readonly arrow = arrowForward;
  protected readonly saving = underWay();

  protected async enableNotifications(): Promise<void> {
    await this.saving.run(async () => {
      // One after the other: if storing the first choice fails, no bubble is made. A yes here
      // turns on both, while a phone with nothing stored counts as having no bubble.
      await this.notificationChoices.allow(true);
      await this.notificationChoices.float(true);
    });
    await this.popUp.close();
  }

  protected async notNow(): Promise<void> {
    // The refusal has to be written down, because read() takes a missing value as a yes. The
    // bubble's own setting stays as it was.
    await this.saving.run(() => this.notificationChoices.allow(false));
    await this.popUp.close();
  }
}
