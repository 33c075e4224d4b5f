/*
 * Replaces the password of the signed-in doctor, who gives the current one and the new one twice.
 * The hints under the new fields follow the typing and don't hold the form back; `ready` does. On
 * submit, `change` gets the current password and a callback that writes to the server, and its
 * result decides between a mark at the current password and a toast followed by closing the panel.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { NewPassword } from '../new-password';

/** A signed-in doctor changes the password. */
@Component({
  selector: 'app-setpwd',
  imports: [IonButton, IonContent, PageHeaderComponent, TextFieldComponent],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <app-page-header />
    <ion-content>
      <form class="column" novalidate (submit)="$event.preventDefault(); resetPwd()">
        <div class="card">
          <h1>Changer le mot de passe</h1>
          <p class="soft">Nous vous conseillons d’utiliser un mot de passe sûr que vous n’utilisez nulle part ailleurs</p>
          <app-text-field
            type="password"
            autocomplete="current-password"
            label="Actuel"
            [(value)]="actuel"
            [wrong]="actuel_error()"
            [error]="actuel_error() && 'Votre mot de passe est incorrect.'"
          />
          <button type="button" class="plain link" (click)="forget()">Mot de passe oublié ?</button>
          <app-text-field
            class="hint"
            type="password"
            autocomplete="new-password"
            label="Nouveau"
            [(value)]="password.pwd1"
            [error]="short(password.pwd1()) && 'Trop court'"
          />
          <app-text-field
            class="hint"
            type="password"
            autocomplete="new-password"
            enterkeyhint="done"
            label="Confirmer"
            [(value)]="password.pwd2"
            [error]="confirmation()"
          />
          <ion-button type="submit" expand="block" [disabled]="!ready() || busy()">Enregistrer</ion-button>
          <ion-button expand="block" fill="clear" (click)="dismissModal()">Annuler</ion-button>
        </div>
      </form>
    </ion-content>
  `,
  styles: `
    .card {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
    }
    .link {
      align-self: start;
      color: var(--vantu-accent);
      font-weight: 500;
    }
    .hint {
      --field-hint: var(--vantu-warning);
    }
  `,
})
export class SetpwdComponent {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);

  protected readonly actuel = signal('');
  protected readonly password = new NewPassword();
  protected readonly actuel_error = signal(false);
  protected readonly busy = underWay();
  /**
   * Length plays no part here: `abc` typed twice brings up the hint and can still be saved. A
   * current password made of spaces is refused, but the value goes on to `change` untrimmed.
   */
  protected readonly ready = computed(() => !!this.actuel().trim() && this.password.repeated());
  /**
   * Shortness is told first. With `secret1` as the new password, `sec` is called too short,
   * `secret2` not identical, and an untouched field gives null.
   */
  protected readonly confirmation = computed(() => {
    const conf = this.password.pwd2();
    if (this.short(conf)) return 'Confirmation de mot de passe trop courte';
    return conf && !this.password.repeated() ? 'Les mots de passe ne sont pas identiques' : null;
  });

  /**
   * An untouched field isn't short, so no hint shows before typing. Spaces at the ends don't
   * count: `abcd` with two spaces after it is measured as four.
   */
  protected short(password: string): boolean {
    return password !== '' && password.trim().length < 6;
  }

  protected async resetPwd(): Promise<void> {
    // A submit event can arrive although the button is disabled.
    if (!this.ready()) return;
    await this.busy.run(async () => {
      // The mark of the attempt before would otherwise stand while the new one is under way.
      this.actuel_error.set(false);
      // The callback sends the values that `change` hands it, which can differ from the fields:
      // typed with a trailing space, the new password goes out without it.
      const changed = await this.password.change(this.actuel(), async (oldpass, newpass) => {
        const answer = await this.requests.write<{ password?: string }>('doctorInfos/', {
          id: this.doctorAccount.id,
          action: 'password',
          oldpass,
          newpass,
        });
        // Compared with the server's exact wording: any other answer is not taken for a wrong
        // current password.
        return answer.password !== 'Wrong Old Password';
      });
      // Ends the run before the toast and the closing, so the current password can be corrected
      // with the rest still typed.
      if (!changed) return this.actuel_error.set(true);
      await this.popUps.toast('Mot de passe modifié avec succès');
      await this.dismissModal();
    });
  }

  protected async forget(): Promise<void> {
    await this.popUps.modal(() => import('../reset-pwd/reset-pwd.component').then((m) => m.ResetPwdComponent));
  }

  protected dismissModal(): Promise<void> {
    return this.popUp.close();
  }
}
