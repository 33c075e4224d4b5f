/*
 * Takes the current password and the new one twice, sends the change to the server and tells the
 * parent when it has gone through. NewPassword holds the two new entries and drives the change,
 * while this component supplies the request itself. A refused current password comes back as an
 * ordinary answer, so success is read from the body and then decides the notice, the clearing of
 * the fields and the output.
 */
import { Component, computed, inject, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NewPassword } from '../../account/new-password';
import { texts } from '../../core/language.service';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';

/** A signed-in patient changes the password. */
@Component({
  selector: 'app-password-change',
  imports: [IonButton, TextFieldComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); resetPwd()">
      <h3>{{ texts().resetPwd }}</h3>
      <p class="soft">{{ texts().resetPwdInfo }}</p>
      <app-text-field type="password" autocomplete="current-password" [label]="texts().currentPwd" [(value)]="old" />
      <app-text-field type="password" autocomplete="new-password" [label]="texts().newPwd" [(value)]="password.pwd1" />
      <app-text-field
        type="password"
        autocomplete="new-password"
        enterkeyhint="done"
        [label]="texts().renewPwd"
        [(value)]="password.pwd2"
      />
      <ion-button type="submit" expand="block" [disabled]="!ready() || saving()">{{ controls().modifier }}</ion-button>
    </form>
  `,
  styles: `
    form {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
  `,
})
export class PasswordChangeComponent {
  private readonly patientAccount = inject(PatientAccount);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  readonly changed = output();

  protected readonly texts = texts('user-profil');
  protected readonly controls = texts('controls');
  protected readonly old = signal('');
  protected readonly password = new NewPassword();
  protected readonly saving = underWay();
  /**
   * Blanks alone do not count as a current password. The trimming serves this test; the password
   * is handed on as typed.
   */
  protected readonly ready = computed(() => !!this.old().trim() && this.password.repeated());

  protected async resetPwd(): Promise<void> {
    // This method hangs on the form's submit event and not on the button, so it checks for itself
    // what the button's disabled state shows.
    if (!this.ready()) return;
    await this.saving.run(async () => {
      // The callback sends the two values that `change` passes to it, and its boolean says whether
      // the server accepted the current password.
      const changed = await this.password.change(this.old(), async (oldpwd, newpwd) => {
        const answer = await this.requests.write<{ response?: string }>('patientInfo/', {
          id: this.patientAccount.id,
          action: 'edit',
          oldpwd,
          newpwd,
        });
        // Depends on the server's exact wording for a refused password.
        return answer.response !== 'pwd incorrect';
      });
      void this.popUps.toast(changed ? this.texts().pwdSuccess : this.texts().pwdIncorret);
      // After a refusal the entries stay in their fields for another try, and the parent hears
      // nothing.
      if (!changed) return;
      // Emptied before the parent is told, so no password remains if the form stays on screen. It
      // also makes `ready` false again.
      for (const value of [this.old, this.password.pwd1, this.password.pwd2]) value.set('');
      this.changed.emit();
    });
  }
}
