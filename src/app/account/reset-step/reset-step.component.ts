import { Component, computed, effect, inject, input, linkedSignal, OnInit, output, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import type { Fields } from '../../core/form';
import type { Section } from '../../core/language.service';
import { Requests } from '../../core/requests.service';
import { SentCode } from '../../core/sent-code';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import { CodeBoxesComponent } from '../../ui/fields/code-boxes/code-boxes.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { focusLater } from '../../ui/focus-later';
import { LogoCardComponent } from '../../ui/lists/logo-card/logo-card.component';
import { NewPassword } from '../new-password';

export interface ResetReply {
  error?: unknown;
  token?: string;
  id_doctor?: string;
  id_patient?: string;
}

/** After a quarter of an hour nobody looks for the mail any more. */
const codeLives = 15 * 60_000;

type Words = Pick<
  Section<'reset-pwd'>,
  'invalide' | 'Code' | 'Codeinvalide' | 'Nouveau' | 'Confirmation' | 'Tropcourt' | 'identiques' | 'refuse'
> & {
  Email: string;
};

/** For the screens that are French in every language. */
export const frenchWords: Words = {
  Email: 'E-mail',
  invalide: 'E-mail invalide, veuillez réessayer ultérieurement',
  Code: 'Code de vérification',
  Codeinvalide: 'Code invalide, merci de vérifier votre boite mail',
  Nouveau: 'Nouveau',
  Confirmation: 'Confirmation',
  Tropcourt: 'Trop court',
  identiques: 'Les mots de passe ne sont pas identiques',
  refuse: 'Ce mot de passe a été refusé. Essayez-en un autre, ou revenez demander un nouveau code.',
};

/** A step out of a forgotten password: 0 names the account, 1 takes the code that was sent, 2 the new password. Its screen puts the words above it and the links below. */
@Component({
  selector: 'app-reset-step',
  imports: [CodeBoxesComponent, IonButton, LogoCardComponent, TextFieldComponent],
  template: `
    <!-- Each step is drawn anew, and comes in. -->
    @for (shown of [{ step: step() }]; track shown.step) {
      <form class="column step-in" novalidate (submit)="$event.preventDefault(); sent.emit(send())">
        <app-logo-card>
          <ng-content select="h1, h2, p" />
          @switch (shown.step) {
            @case (0) {
              <app-text-field
                inputmode="email"
                autocomplete="username"
                enterkeyhint="go"
                [label]="texts().Email"
                [(value)]="email"
                [centred]="true"
                [wrong]="!!error()"
                [error]="message()"
              />
            }
            @case (1) {
              <app-code-boxes [label]="texts().Code" [(digits)]="code.digits" [wrong]="!!error()" (typed)="sent.emit(send())" />
              @if (error()) {
                <p class="field-error" role="alert">{{ message() }}</p>
              }
            }
            @case (2) {
              <app-text-field
                type="password"
                autocomplete="new-password"
                [label]="texts().Nouveau"
                [(value)]="password.pwd1"
                [wrong]="error() === 'Tropcourt'"
                [error]="error() === 'Tropcourt' && message()"
              />
              <app-text-field
                type="password"
                autocomplete="new-password"
                enterkeyhint="go"
                [label]="texts().Confirmation"
                [(value)]="password.pwd2"
                [wrong]="error() === 'identiques'"
                [error]="error() === 'identiques' && message()"
              />
              @if (error() === 'refuse') {
                <p class="field-error" role="alert">{{ message() }}</p>
              }
              <!-- Tells the phone's password store whose password this is. -->
              <input hidden readonly autocomplete="username" [value]="email()" />
            }
          }
          <ion-button type="submit" expand="block" [disabled]="empty() || busy()">{{ button() }}</ion-button>
          <ng-content />
        </app-logo-card>
      </form>
    }
  `,
})
export class ResetStepComponent implements OnInit {
  private readonly device = inject(DeviceStore);
  private readonly requests = inject(Requests);
  readonly step = input.required<0 | 1 | 2>();
  readonly texts = input.required<Words>();
  readonly button = input.required<string>();
  /** The account can't be looked for before something was typed. */
  readonly needsEmail = input(false);
  /** On this screen `error: null` refuses, too; elsewhere it says that there is no error. */
  readonly nullRefuses = input(false);
  /** What the server has answered to the steps before, as it wants to have it back. */
  readonly account = input<Fields>({});
  /** What the server says; null when it was not asked or didn't answer, and for a refusal that stands in the form. */
  readonly sent = output<Promise<ResetReply | null>>();

  readonly email = signal('');
  readonly code = new SentCode(5);
  protected readonly password = new NewPassword();
  protected readonly empty = computed(
    () => [this.needsEmail() && !this.email(), !this.code.digits()[4], !this.password.pwd1() && !this.password.pwd2()][this.step()],
  );
  /** Why the last attempt of the step shown failed. */
  protected readonly error = linkedSignal<0 | 1 | 2, 'invalide' | 'Codeinvalide' | 'Tropcourt' | 'identiques' | 'refuse' | null>({
    source: this.step,
    computation: () => null,
  });
  protected readonly message = computed(() => {
    const error = this.error();
    return error && this.texts()[error];
  });
  protected readonly busy = underWay({ cover: true });
  private readonly boxes = viewChild(CodeBoxesComponent);
  private readonly field = viewChild(TextFieldComponent);

  constructor() {
    effect(() => {
      if (this.step()) focusLater(() => this.boxes() ?? this.field());
    });
  }

  ngOnInit(): void {
    if (this.step() === 0) void this.goOn();
  }

  /** The phone may have closed the app while the mail with the code was read. */
  private async goOn(): Promise<void> {
    const asked = await this.device.get('reset-request');
    if (!asked || Date.now() - asked.since > codeLives) return;
    this.email.set(asked.email);
    this.sent.emit(Promise.resolve({ token: asked.token }));
  }

  protected async send(): Promise<ResetReply | null> {
    if (this.step() === 0) return this.searchMail();
    if (this.step() === 1)
      return this.ask({ code: this.code.code(), ...this.account() }, 'Codeinvalide').finally(() => this.boxes()?.focus());
    const { value, repeated, pwd1, pwd2 } = this.password;
    this.error.set(value().length < 6 ? 'Tropcourt' : repeated() ? null : 'identiques');
    if (this.error()) return null;
    const reply = await this.ask({ ...this.account(), password: value() }, 'refuse');
    // A password that has been set isn't sent a second time.
    if (reply) {
      for (const typed of [pwd1, pwd2]) typed.set('');
      this.forget();
    }
    return reply;
  }

  /** Has a code sent, also once more: it takes the place of the former one, and the next one has to wait. */
  async searchMail(): Promise<ResetReply | null> {
    // The answer may not arrive, and its mail all the same.
    this.forget();
    const reply = await this.ask({ email: this.email() }, 'invalide');
    if (!reply) return null;
    this.code.clear();
    this.code.wait();
    void this.device.set('reset-request', { email: this.email(), token: reply.token, since: Date.now() });
    return reply;
  }

  /** The next time begins with the account again. */
  forget(): void {
    void this.device.remove('reset-request');
  }

  private async ask(fields: Fields, refusal: 'invalide' | 'Codeinvalide' | 'refuse'): Promise<ResetReply | null> {
    return (
      (await this.busy.run(async () => {
        this.error.set(null);
        const reply = await this.requests.write<ResetReply>('resetpwd/', fields);
        if (this.nullRefuses() ? !('error' in reply) : reply.error == null) return reply;
        this.error.set(refusal);
        return null;
      })) ?? null
    );
  }
}
