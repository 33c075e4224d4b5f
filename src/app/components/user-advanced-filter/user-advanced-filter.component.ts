/*
 * Shows a panel that has a toolbar and an empty content area. Its one button calls close() on the
 * injected PopUp without a value, so whoever opened the panel gets no choice back from it.
 */
import { Component, inject } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar } from '@ionic/angular';
import { close } from 'ionicons/icons';
import { PopUp } from '../../services/pop-ups.service';

/** The advanced filter of the teleconsultation doctors: it holds no control yet. */
@Component({
  selector: 'app-user-advanced-filter',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button color="primary" aria-label="Fermer" (click)="popUp.close()"><ion-icon slot="icon-only" [icon]="icon" /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content />
  `,
})
export class UserAdvancedFilterComponent {
  protected readonly popUp = inject(PopUp);
  /**
   * A template reaches class members but not imports, hence this field.
   */
  protected readonly icon = close;
}
