/*
 * Shows a panel that asks the visitor to log in or sign up, and leads to the screen he picks. Both
 * buttons take the same path: the panel closes first, then the navigation starts. The privacy
 * policy opens through PageBrowser and leaves the panel where it is.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { texts } from '../../../core/language.service';
import { charterPage } from '../../../core/platform-pages';
import { PopUp } from '../../../core/pop-ups.service';
import { PageBrowser } from '../../../device/page-browser';
import { CloseBarComponent } from '../../../ui/panels/close-bar/close-bar.component';

/** The invitation to log in or to sign up, as a panel over any screen. */
@Component({
  selector: 'app-login-before',
  imports: [CloseBarComponent, IonButton, IonContent],
  template: `
    <app-close-bar />
    <ion-content>
      @if (required().Login) {
        <div class="column">
          <h1>{{ required().Inscriptionavantu }}</h1>
          <p class="soft">{{ texts().vousavez }}</p>
          <ion-button expand="block" (click)="login()">{{ required().Login }}</ion-button>
          <ion-button expand="block" fill="outline" (click)="inscription()">{{ logInTexts().Inscription }}</ion-button>
          <p class="small" dir="ltr" lang="fr">
            En cotinuant, tu acceptes les conditions d'utilisation et confirmes avoir lu les
            <button type="button" class="plain" (click)="openUrl()">Politique de confidentialité</button> de Vantu
          </p>
        </div>
      }
    </ion-content>
  `,
  styles: `
    .column {
      padding-block-start: var(--space-6);
      text-align: center;
    }
    .plain {
      color: #000;
      font-weight: 600;
      text-decoration: underline;
    }
  `,
})
export class LoginBeforeComponent {
  private readonly navigation = inject(NavController);
  private readonly pages = inject(PageBrowser);
  private readonly popUp = inject(PopUp);
  protected readonly texts = texts('Question');
  /**
   * The template waits for `Login` from this group: as long as it is empty, only the close bar is
   * drawn, so no button appears without its words.
   */
  protected readonly required = texts('login-required');
  protected readonly logInTexts = texts('login');

  /**
   * Shared by login and inscription, which both wait for it before they navigate.
   */
  protected close(): Promise<void> {
    return this.popUp.close();
  }

  protected async login(): Promise<void> {
    // The panel lies over the screens, so it has to be gone before the next one comes; without the
    // wait, the log-in could open beneath it.
    await this.close();
    await this.navigation.navigateForward('/new-login');
  }

  protected async inscription(): Promise<void> {
    await this.close();
    await this.navigation.navigateForward('/inscription');
  }

  /**
   * Nothing is closed here, so the visitor can still choose between the two buttons after reading.
   */
  protected openUrl(): void {
    this.pages.open(charterPage);
  }
}
