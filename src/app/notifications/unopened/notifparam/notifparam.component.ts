/*
 * Lets the doctor switch notifications and the floating bubble on or off. The signals hold what
 * the switches show; they start with defaults and are replaced once the stored choices have been
 * read. The first switch moves all four notification switches together, while the bubble is set
 * apart from them. Both the first switch and the bubble write their choice at once through
 * NotificationChoices, without waiting for the pop-up to close.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { PopUp } from '../../../core/pop-ups.service';
import { NotificationChoices } from '../notification-choices.service';

/** Which notifications the doctor wants to receive. The kinds follow the first switch. */
@Component({
  selector: 'app-notifparam',
  imports: [IonButton, IonButtons, IonContent, IonFooter, IonHeader, IonToggle, IonToolbar],
  template: `
    <ion-header
      ><ion-toolbar
        ><ion-buttons slot="start"><ion-button (click)="dismissModal()">Fermer</ion-button></ion-buttons></ion-toolbar
      ></ion-header
    >
    <ion-content>
      <div class="column">
        <h1>Paramètre de notification</h1>
        <p class="soft">Choisissez les notifications que vous souhaitez recevoir</p>
        <div class="card">
          <ion-toggle [checked]="notif()" (ionChange)="notifChange($event.detail.checked)">Notifications</ion-toggle>
          <ion-toggle [checked]="rendez_vous()" (ionChange)="rendez_vous.set($event.detail.checked)">Rendez-vous</ion-toggle>
          <ion-toggle [checked]="messages()" (ionChange)="messages.set($event.detail.checked)">Messages</ion-toggle>
          <ion-toggle [checked]="question()" (ionChange)="question.set($event.detail.checked)">Question</ion-toggle>
        </div>
      </div>
    </ion-content>
    <ion-footer
      ><ion-toolbar
        ><ion-toggle class="bubble" [checked]="bubble()" (ionChange)="bubbleChange($event.detail.checked)"
          >Bubble notifications</ion-toggle
        ></ion-toolbar
      ></ion-footer
    >
  `,
  styles: `
    ion-toggle {
      display: block;
      min-block-size: var(--touch);
      padding-block: var(--space-2);
    }
    .bubble {
      padding-inline: var(--space-5);
    }
  `,
})
export class NotifparamComponent {
  readonly popUp = inject<PopUp<undefined>>(PopUp);
  private readonly notificationChoices = inject(NotificationChoices);
  /**
   * These starting values equal what read() gives for a phone with nothing stored: notifications
   * on, bubble off. So in that case the switches keep their position when the reading ends.
   */
  protected readonly notif = signal(true);
  protected readonly rendez_vous = signal(true);
  protected readonly messages = signal(true);
  protected readonly question = signal(true);
  protected readonly bubble = signal(false);

  constructor() {
    void this.notificationChoices.read().then(({ notifications, bubble }) => {
      // Goes through showAll and not notifChange, so that showing a stored choice doesn't write it
      // again.
      this.showAll(notifications);
      this.bubble.set(bubble);
    });
  }

  private showAll(on: boolean): void {
    // The first switch is in the list too, so one call brings all four to the same value.
    for (const flag of [this.notif, this.rendez_vous, this.messages, this.question]) flag.set(on);
  }

  protected notifChange(on: boolean): void {
    // Switched off, all four signals become false and false is stored; at the next opening read()
    // returns notifications: false, and all four start off again.
    this.showAll(on);
    void this.notificationChoices.allow(on);
  }

  protected bubbleChange(on: boolean): void {
    this.bubble.set(on);
    // Switching on makes the bubble first and stores the choice after that; switching off only
    // stores it.
    void this.notificationChoices.float(on);
  }

  protected dismissModal(): void {
    void this.popUp.close();
  }
}
