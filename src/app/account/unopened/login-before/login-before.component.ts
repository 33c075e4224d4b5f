import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { close } from 'ionicons/icons';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { PageBrowser } from '../../../device/page-browser';
import { texts } from '../../../core/language.service';
import { charterPage } from '../../../core/platform-pages';
import { PopUp } from '../../../core/pop-ups.service';

/** The invitation to log in or to sign up, as a panel over any screen. */
@Component({
  selector: 'app-login-before',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button color="primary" [attr.aria-label]="controls().fermer" (click)="close()"><ion-icon slot="icon-only" [icon]="cross" /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (texts().Login) {
        <div class="column">
          <h1>{{ texts().Inscriptionavantu }}</h1>
          <p class="soft">{{ texts().vousavez }}</p>
          <ion-button expand="block" (click)="login()">{{ texts().Login }}</ion-button>
          <ion-button expand="block" fill="outline" (click)="inscription()">{{ texts().Inscription }}</ion-button>
          <p class="small" dir="ltr" lang="fr">
            En cotinuant, tu acceptes les conditions d'utilisation et confirmes avoir lu les
            <button type="button" class="plain" (click)="openUrl()">Politique de confidentialité</button> de Vantu
          </p>
        </div>
      }
    </ion-content>
  `,
  styles: `
    .column { padding-block-start: var(--space-6); text-align: center }
    .plain { color: #000; font-weight: 600; text-decoration: underline }
  `,
})
export class LoginBeforeComponent {
  private readonly navigation = inject(NavController);
  private readonly pages = inject(PageBrowser);
  private readonly popUp = inject(PopUp);
  protected readonly texts = texts('Question');
  protected readonly controls = texts('controls');
  protected readonly cross = close;

  protected close(): Promise<void> {
    return this.popUp.close();
  }

  protected async login(): Promise<void> {
    await this.close();
    await this.navigation.navigateForward('/new-login');
  }

  protected async inscription(): Promise<void> {
    await this.close();
    await this.navigation.navigateForward('/inscription');
  }

  protected openUrl(): void {
    this.pages.open(charterPage);
  }
}
