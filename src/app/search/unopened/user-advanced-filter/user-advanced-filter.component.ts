import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { close } from 'ionicons/icons';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { PopUp } from '../../../core/pop-ups.service';
import { texts } from '../../../core/language.service';

/** The advanced filter of the teleconsultation doctors: it holds no control yet. */
@Component({
  selector: 'app-user-advanced-filter',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button color="primary" [attr.aria-label]="controls().fermer" (click)="popUp.close()"><ion-icon slot="icon-only" [icon]="icon" /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content />
  `,
})
export class UserAdvancedFilterComponent {
  protected readonly controls = texts('controls');
  protected readonly popUp = inject(PopUp);
  protected readonly icon = close;
}
