import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { LogoCardComponent } from '../../ui/lists/logo-card/logo-card.component';
import { refusal } from '../reset-pwd/new-password';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';

/** The new password after a confirmed code; leads to the log-in. */
@Component({
  selector: 'app-set-pwd-reset-pwd',
  imports: [IonButton, IonContent, LogoCardComponent, TextFieldComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <ion-content>
      <form class="column" novalidate (submit)="$event.preventDefault(); setPassword()">
        <app-logo-card>
          <h1>Changer le mot de passe</h1>
          <p class="soft">
            Tapez votre nouveau mot de passe, Nous vous conseillons d’utiliser un mot de passe sûr que vous n’utilisez nulle part ailleurs .
          </p>
          <app-text-field
            type="password" autocomplete="new-password" label="Nouveau" [(value)]="pwd1" [wrong]="error() === 'short'" [error]="error() === 'short' && 'Trop court'"
          />
          <app-text-field
            type="password" autocomplete="new-password" enterkeyhint="done" label="Confirmation" [(value)]="pwd2"
            [wrong]="error() === 'different'" [error]="error() === 'different' && 'Les mots de passe ne sont pas identiques'"
          />
          <ion-button type="submit" expand="block" [disabled]="!pwd1() && !pwd2()">Modifier</ion-button>
          <ion-button expand="block" fill="clear" (click)="dismissModal()">Retourner</ion-button>
        </app-logo-card>
      </form>
    </ion-content>
  `,
})
export class SetPwdResetPwdComponent {
  private readonly navigation = inject(NavController);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly status = inject(StatusMessages);
  readonly id_doctor = input('');
  readonly token = input<string>();
  protected readonly pwd1 = signal('');
  protected readonly pwd2 = signal('');
  protected readonly error = signal<'short' | 'different' | null>(null);
  private readonly saving = underWay({ cover: true });
  private done = false;

  protected async setPassword(): Promise<void> {
    if (this.saving() || this.done) return;
    this.error.set(refusal(this.pwd1(), this.pwd2()));
    if (this.error()) return;
    await this.saving.run(async () => {
      const { error } = await this.requests.write<{ error?: unknown }>('resetpwd/', { id: this.id_doctor(), token: this.token(), password: this.pwd1().trim() });
      if (error != null) return this.status.showFailure();
      this.done = true;
    });
    if (!this.done) return;
    await this.popUps.success('Mot de passe modifié avec succès');
    await this.navigation.navigateRoot('/new-login');
    await this.dismissModal();
  }

  protected dismissModal(): Promise<void> {
    return this.popUp.close();
  }
}
