/*
 * Shows a fixed week, with the day labels from the class and the same hours for each row from the
 * template, and a button that closes the pop-up around it.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { close } from 'ionicons/icons';
import { PopUp } from '../../../core/pop-ups.service';
import { IonIcon } from '../../../ui/pictures/ion-icon';

/** The usual week of a practice. */
@Component({
  selector: 'app-user-horaire-doctor',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start"
          ><ion-button aria-label="Fermer" (click)="close()"><ion-icon slot="icon-only" [icon]="icon" /></ion-button
        ></ion-buttons>
        <ion-title>Horaire</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="column soft">
        @for (day of days; track day) {
          <div class="row"
            ><span class="grow">{{ day }}</span> 09:00 - 18:00
          </div>
        }
      </div>
    </ion-content>
  `,
})
export class UserHoraireDoctorComponent {
  /**
   * Injected without the optional flag, so creating this component where no PopUp is provided
   * throws.
   */
  private readonly popUp = inject(PopUp);
  /**
   * The template reaches only members of the class, and there the name close already belongs to
   * the method.
   */
  protected readonly icon = close;
  /**
   * The labels are also the track keys of the loop, so no two may be alike. Their order is the
   * order of the rows.
   */
  protected readonly days = ['LUN.', 'MAR.', 'MERC.', 'JEUDI', 'VEN.', 'SAM.', 'DIM'];

  protected close(): void {
    void this.popUp.close();
  }
}
