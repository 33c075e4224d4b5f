/*
 * Checks the typed name and password, signs in through `Session` and then hands over to the
 * owner's `goOn`. `onSubmit` runs the whole way and `submit` the log-in itself, which tells by its
 * result whether to go on. Messages about a log-in arrive in the shared `StatusMessages`; a
 * refusal is moved from there into `refused`, which the template shows at the password.
 * `submitted` decides whether empty fields are marked.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form, FormField, minLength, required } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';

/**
 * Both the first value of the form and the one that `reset` goes back to, so it must not be
 * changed in place. Its keys are also the field names that `missing` accepts.
 */
const nothing = { email: '', password: '' };

/** Signs in by name and password. */
@Component({
  selector: 'app-login-form',
  imports: [FormField, IonButton, TextFieldComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); onSubmit()">
      <app-text-field
        inputmode="email"
        autocomplete="username"
        [label]="texts().mail"
        [formField]="LoginForm.email"
        [wrong]="!!refused() || missing('email')"
        [error]="missing('email') && controls().obligatoire"
        [centred]="true"
      />
      <app-text-field
        type="password"
        autocomplete="current-password"
        enterkeyhint="go"
        [label]="labels().motDePasse"
        [formField]="LoginForm.password"
        [wrong]="!!refused() || missing('password')"
        [error]="refused() || (missing('password') && controls().obligatoire)"
      />
      <div class="row">
        <label class="row grow"><input type="checkbox" checked />{{ texts().souhaite }}</label>
        <button type="button" class="plain link" (click)="resetPwd()">{{ texts().pwd }}</button>
      </div>
      <ion-button type="submit" expand="block">{{ controls().connecter }}</ion-button>
    </form>
  `,
  styles: `
    form {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    input {
      flex: none;
      inline-size: 22px;
      block-size: 22px;
      margin: 0;
      accent-color: var(--vantu-accent);
    }
    label {
      min-block-size: var(--touch);
    }
    .row {
      flex-wrap: wrap;
      gap: 0 var(--space-2);
    }
    .row label {
      flex-wrap: nowrap;
      gap: var(--space-2);
      min-inline-size: max-content;
    }
    .row label,
    .link {
      font-size: 0.9375rem;
    }
    .link {
      color: var(--vantu-accent);
      font-weight: 500;
    }
  `,
})
export class LoginFormComponent {
  private readonly auth = inject(Session);
  private readonly popUps = inject(PopUps);
  private readonly statusBar = inject(StatusMessages);

  /** Goes on once somebody is signed in, under this name. Until it has ended, a second tap would sign in once more. */
  readonly goOn = input.required<(name: string) => Promise<unknown>>();

  protected readonly texts = texts('login');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  /**
   * A password of one or two characters makes the form invalid although no field is empty;
   * `submit` treats that case separately.
   */
  protected readonly LoginForm = form(signal(nothing), (path) => {
    required(path.email);
    required(path.password);
    minLength(path.password, 3);
  });
  /** "Se connecter" was tapped: what is missing is marked. */
  private readonly submitted = signal(false);
  /** Why the last log-in was refused. */
  protected readonly refused = signal('');
  /**
   * Covers the log-in request, while `entering` also spans what `goOn` does afterwards.
   */
  private readonly signingIn = underWay({ cover: true });
  private readonly entering = underWay();

  /**
   * All three go together: with `submitted` left on, the emptied fields would be marked as missing
   * at once.
   */
  reset(): void {
    this.LoginForm().reset(nothing);
    this.refused.set('');
    this.submitted.set(false);
  }

  protected async onSubmit(): Promise<void> {
    await this.entering.run(async () => {
      // The name is read from the form after the log-in and trimmed in the same way as the one
      // that was sent.
      if (await this.submit()) await this.goOn()(this.LoginForm.email().value().trim());
    });
  }

  /** True when somebody is signed in. */
  private async submit(): Promise<boolean> {
    const entry = this.LoginForm();
    const { email, password } = entry.value();
    // Set before the check, so that the marks also show when the form is invalid and nothing is
    // sent.
    this.submitted.set(true);
    this.refused.set('');
    if (entry.invalid()) {
      // No password is as short as the typed one.
      if (email && password) this.statusBar.showWrongLogin();
      // Takes the message that was just raised out of the status bar and puts it at the field.
      this.showRefusal();
      // The first faulty field gets the focus: with both empty that is the address, with a
      // password of two characters the password.
      entry.errorSummary()[0]?.fieldTree().focusBoundControl();
      return false;
    }
    // After a refusal what was typed stays.
    const signedIn = await this.signingIn.run(async () => {
      // The sign-up trims its password as well, so a blank typed at the end makes no difference
      // between the two.
      await this.auth.login({ email: email.trim(), password: password.trim() });
      this.statusBar.PopUpShow.next(false);
      return true;
    });
    // If the log-in fails, `return true` is never reached and the result is falsy.
    if (!signedIn) this.showRefusal();
    return !!signedIn;
  }

  /**
   * For an empty address and the password 'ab' this is true for 'email' and false for 'password':
   * too short isn't missing.
   */
  protected missing(field: keyof typeof nothing): boolean {
    return this.submitted() && !this.LoginForm[field]().value();
  }

  /** A refused log-in is told at the field alone, everything else in the status bar. */
  private showRefusal(): void {
    const { status, color, text } = this.statusBar.dialogServiceData();
    // The message must be on show, concern the log-in and have the colour 'expire'. Any other one
    // stays where it is, and `refused` stays empty.
    if (!this.statusBar.PopUpShow.value || status !== 'login' || color !== 'expire') return;
    this.refused.set(text);
    // Hidden here because the field tells it now; otherwise it would stand on the screen twice.
    this.statusBar.PopUpShow.next(false);
  }

  protected async resetPwd(): Promise<void> {
    await this.popUps.modal(() => import('../reset-pwd/reset-pwd.component').then((m) => m.ResetPwdComponent));
  }
}
