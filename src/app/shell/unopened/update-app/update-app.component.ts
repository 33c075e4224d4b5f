import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { arrowForward } from 'ionicons/icons';
import { PopUp } from '../../../core/pop-ups.service';
import { AppStore } from '../../../device/app-store';
import { CloseBarComponent } from '../../../ui/panels/close-bar/close-bar.component';
import { IonIcon } from '../../../ui/pictures/ion-icon';

/** Asks the user to install the new version, or to go on without it. */
@Component({
  selector: 'app-update-app',
  imports: [CloseBarComponent, IonButton, IonContent, IonIcon],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <app-close-bar />
    <ion-content>
      <div class="column">
        <h1>Mise à jour requise</h1>
        <img src="assets/img/store.svg" alt="" />
        <p
          >Une nouvelle version de Vantu est disponible avec de nouveaux outils et des correctifs importants. Veuillez mettre à jour votre
          application dès maintenant.</p
        >
        <ion-button expand="block" color="success" (click)="openStore()">Mise à jour</ion-button>
        <ion-button fill="clear" color="tertiary" (click)="popUp.close()"
          >Pas maintenant<ion-icon slot="end" [icon]="forward"
        /></ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--vantu-card);
    }
    .column {
      box-sizing: border-box;
      justify-content: center;
      min-block-size: 90%;
      padding: var(--space-5);
      text-align: center;
    }
    img {
      inline-size: 100px;
      margin: var(--space-4) auto;
    }
    ion-button[expand] {
      block-size: 50px;
      margin-block-start: var(--space-4);
    }
  `,
})
export class UpdateAppComponent {
  protected readonly popUp = inject(PopUp);
  private readonly appStore = inject(AppStore);
  protected readonly forward = arrowForward;

  protected openStore(): void {
    this.appStore.openPage();
  }
}
