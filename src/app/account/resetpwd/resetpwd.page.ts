import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { LogoCardComponent } from '../../ui/lists/logo-card/logo-card.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';

/** A forgotten password, for those who come by this address: names the account; two panels over the page do the rest. */
@Component({
  selector: 'app-resetpwd',
  imports: [IonButton, IonContent, LogoCardComponent, TextFieldComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <ion-content>
      <form class="column" novalidate (submit)="$event.preventDefault(); searchMail()">
        <app-logo-card>
          <h1>Mot de passe oublié?</h1>
          <h2>Aucun problème!</h2>
          <p class="soft">Veuillez saisir votre adresse e-mail pour rechercher votre compte.</p>
          <app-text-field
            type="email" inputmode="email" autocomplete="username" enterkeyhint="search" label="E-mail" [(value)]="email"
            [wrong]="error()" [error]="error() && 'E-mail invalide, veuillez réessayer ultérieurement'"
          />
          <ion-button type="submit" expand="block" [disabled]="!email()">Rechercher</ion-button>
          <ion-button expand="block" fill="clear" (click)="cancel()">Annuler</ion-button>
        </app-logo-card>
      </form>
    </ion-content>
  `,
})
export class ResetpwdPage {
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  protected readonly email = signal('');
  protected readonly error = signal(false);
  private readonly searching = underWay({ cover: true });

  protected async searchMail(): Promise<void> {
    if (!this.email()) return;
    await this.searching.run(async () => {
      this.error.set(false);
      const { error, token } = await this.requests.write<{ error?: unknown; token?: string }>('resetpwd/', { email: this.email() });
      if (error != null) return this.error.set(true);
      await this.popUps.modal(
        () => import('../check-code-reset-pwd/check-code-reset-pwd.component').then((m) => m.CheckCodeResetPwdComponent),
        { token },
      );
    });
  }

  protected async cancel(): Promise<void> {
    await this.navigation.navigateRoot('/new-login');
  }
}
