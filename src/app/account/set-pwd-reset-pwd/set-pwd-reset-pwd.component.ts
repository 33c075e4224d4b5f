/*
 * Sends the new password for the account whose id and token it was given, then leads to the
 * log-in. The embedded step checks the length and the repetition, sends the request and shows what
 * went wrong; the promise of the reply arrives here and decides whether to go on.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { frenchWords, type ResetReply, ResetStepComponent } from '../reset-step/reset-step.component';

/** Over `ResetpwdPage`: the new password after a confirmed code; leads to the log-in. */
@Component({
  selector: 'app-set-pwd-reset-pwd',
  imports: [IonButton, IonContent, ResetStepComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <ion-content>
      <app-reset-step
        [step]="2"
        [texts]="words"
        [account]="{ id: id_doctor(), token: token() }"
        button="Modifier"
        (sent)="setPassword($event)"
      >
        <h1>Changer le mot de passe</h1>
        <p class="soft">
          Tapez votre nouveau mot de passe, Nous vous conseillons d’utiliser un mot de passe sûr que vous n’utilisez nulle part ailleurs .
        </p>
        <ion-button expand="block" fill="clear" (click)="popUp.close()">Retourner</ion-button>
      </app-reset-step>
    </ion-content>
  `,
})
export class SetPwdResetPwdComponent {
  private readonly navigation = inject(NavController);
  protected readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  readonly id_doctor = input('');
  readonly token = input<string>();
  protected readonly words = frenchWords;

  protected async setPassword(answer: Promise<ResetReply | null>): Promise<void> {
    // Null covers a password that was too short or not repeated as well as a refusal or a missing
    // answer; the panel stays open for another try.
    if (!(await answer)) return;
    await this.popUps.success('Mot de passe modifié avec succès');
    await this.navigation.navigateRoot('/new-login');
    // Closed last, when the navigation to the log-in is done, so that the reset page doesn't come
    // into view again.
    await this.popUp.close();
  }
}
