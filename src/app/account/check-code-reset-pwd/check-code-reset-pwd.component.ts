import { AfterViewInit, Component, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { CodeBoxesComponent } from '../../ui/fields/code-boxes/code-boxes.component';
import { focusLater } from '../../ui/focus-later';
import { LogoCardComponent } from '../../ui/lists/logo-card/logo-card.component';

/** The code that was sent by e-mail; a right one leads to the new password. */
@Component({
  selector: 'app-check-code-reset-pwd',
  imports: [CodeBoxesComponent, IonButton, IonContent, LogoCardComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <ion-content>
      <form class="column" novalidate (submit)="$event.preventDefault(); verifCode()">
        <app-logo-card>
          <h1>Vérifier votre email</h1>
          <p class="soft">Entrez le code de vérification que nous avons envoyé à votre email. Celui-ci est composé de 5 chiffres.</p>
          <h2>Code de vérification</h2>
          <app-code-boxes label="Code de vérification" [(digits)]="digits" [wrong]="error()" (typed)="verifCode()" />
          @if (error()) { <p class="field-error" role="alert">Code invalide, merci de vérifier votre boite mail</p> }
          <ion-button type="submit" expand="block" [disabled]="!code()">Vérifier</ion-button>
          <ion-button expand="block" fill="clear" (click)="dismissModal()">Retourner</ion-button>
        </app-logo-card>
      </form>
    </ion-content>
  `,
  styles: `
    ion-content { --background: linear-gradient(var(--vantu-brand), var(--vantu-accent-strong)) }
  `,
})
export class CheckCodeResetPwdComponent implements AfterViewInit {
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  readonly token = input<string>();
  protected readonly digits = signal(['', '', '', '', '']);
  /** The last box has been filled once. */
  protected readonly code = signal(false);
  protected readonly error = signal(false);
  private readonly checking = underWay({ cover: true });
  private readonly boxes = viewChild.required(CodeBoxesComponent);

  ngAfterViewInit(): void {
    focusLater(() => this.boxes());
  }

  protected async verifCode(): Promise<void> {
    if (this.checking()) return;
    this.code.set(true);
    this.error.set(false);
    await this.checking.run(async () => {
      const token = this.token();
      const { error, id_doctor = '' } = await this.requests.write<{ error?: unknown; id_doctor?: string }>('resetpwd/', { code: this.digits().join(''), token });
      if (error != null) return this.error.set(true);
      await this.dismissModal();
      await this.popUps.modal(
        () => import('../set-pwd-reset-pwd/set-pwd-reset-pwd.component').then((m) => m.SetPwdResetPwdComponent),
        { id_doctor, token },
      );
    });
  }

  protected dismissModal(): Promise<void> {
    return this.popUp.close();
  }
}
