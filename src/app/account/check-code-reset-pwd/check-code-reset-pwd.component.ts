/*
 * Asks for the code in a pop-up and, once it is accepted, replaces itself with the pop-up for the
 * new password. The step component in the template emits a promise of the reply, and `verifCode`
 * waits for it. The account's id from that reply and the token that this pop-up was given then
 * travel on to the next one.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { frenchWords, type ResetReply, ResetStepComponent } from '../reset-step/reset-step.component';

/** Over `ResetpwdPage`: the code that was sent by e-mail; a right one leads to the new password. */
@Component({
  selector: 'app-check-code-reset-pwd',
  imports: [IonButton, IonContent, ResetStepComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <ion-content>
      <app-reset-step class="card" [step]="1" [texts]="words" [account]="{ token: token() }" button="Vérifier" (sent)="verifCode($event)">
        <h1>Vérifier votre email</h1>
        <p class="soft">Entrez le code de vérification que nous avons envoyé à votre email. Celui-ci est composé de 5 chiffres.</p>
        <h2>Code de vérification</h2>
        <ion-button expand="block" fill="clear" (click)="popUp.close()">Retourner</ion-button>
      </app-reset-step>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: linear-gradient(var(--vantu-brand), var(--vantu-accent-strong));
    }
    .card {
      display: block;
      margin: var(--space-4);
    }
  `,
})
export class CheckCodeResetPwdComponent {
  protected readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  readonly token = input<string>();
  protected readonly words = frenchWords;

  protected async verifCode(answer: Promise<ResetReply | null>): Promise<void> {
    const account = await answer;
    // Without an account in the reply the pop-up stays open, and the code can be entered again.
    if (!account) return;
    // Closing is awaited before the next pop-up is asked for, so that the two don't lie on top of
    // each other.
    await this.popUp.close();
    await this.popUps.modal(() => import('../set-pwd-reset-pwd/set-pwd-reset-pwd.component').then((m) => m.SetPwdResetPwdComponent), {
      id_doctor: account.id_doctor ?? '',
      token: this.token(),
    });
  }
}
