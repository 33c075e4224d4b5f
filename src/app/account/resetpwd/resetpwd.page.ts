/*
 * Takes the e-mail address of an account and, once the server has accepted it, opens the panel for
 * the code. The embedded step sends the request and shows a refusal itself; the page receives the
 * promise of the reply and hands its token on to the panel.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { PopUps } from '../../core/pop-ups.service';
import { frenchWords, type ResetReply, ResetStepComponent } from '../reset-step/reset-step.component';

/** A forgotten password, for those who come by this address; the log-in opens `ResetPwdComponent`. Names the account: two panels do the rest. */
@Component({
  selector: 'app-resetpwd',
  imports: [IonButton, IonContent, ResetStepComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <ion-content>
      <app-reset-step [step]="0" [texts]="words" button="Rechercher" [needsEmail]="true" (sent)="searchMail($event)">
        <h1>Mot de passe oublié?</h1>
        <h2>Aucun problème!</h2>
        <p class="soft">Veuillez saisir votre adresse e-mail pour rechercher votre compte.</p>
        <ion-button expand="block" fill="clear" (click)="cancel()">Annuler</ion-button>
      </app-reset-step>
    </ion-content>
  `,
})
export class ResetpwdPage {
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  protected readonly words = frenchWords;

  protected async searchMail(answer: Promise<ResetReply | null>): Promise<void> {
    // A request kept on the device for at most 15 minutes comes here too, as a promise already
    // resolved, so the panel can open without a tap.
    const account = await answer;
    // Null stands for a refusal or a missing answer: the address stays in the form for another
    // try.
    if (!account) return;
    await this.popUps.modal(
      () => import('../check-code-reset-pwd/check-code-reset-pwd.component').then((m) => m.CheckCodeResetPwdComponent),
      { token: account.token },
    );
  }

  protected async cancel(): Promise<void> {
    await this.navigation.navigateRoot('/new-login');
  }
}
