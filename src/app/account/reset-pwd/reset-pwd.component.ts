import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { arrowBack } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import type { Fields } from '../../core/form';
import { texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import { CodeBoxesComponent } from '../../ui/fields/code-boxes/code-boxes.component';
import { focusLater } from '../../ui/focus-later';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { refusal } from './new-password';

interface Reply {
  error?: unknown;
  token?: string;
  id_doctor?: string;
  id_patient?: string;
}

/** A forgotten password in three steps: the account, the code that was sent, the new password. */
@Component({
  selector: 'app-reset-pwd',
  imports: [CodeBoxesComponent, IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonToolbar, TextFieldComponent],
  templateUrl: './reset-pwd.component.html',
  styles: `
    ion-content { --background: var(--vantu-card) }
    .column { align-items: stretch; text-align: center }
    img { margin: var(--space-4) auto 0 }
  `,
})
export class ResetPwdComponent {
  protected readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  protected readonly texts = texts('reset-pwd');
  protected readonly arrow = arrowBack;

  protected readonly index = signal<0 | 1 | 2>(0);
  protected readonly email = signal('');
  protected readonly digits = signal(['', '', '', '', '']);
  /** The last box has been filled once. */
  protected readonly code = signal(false);
  protected readonly pwd1 = signal('');
  protected readonly pwd2 = signal('');
  /** Why the last attempt of the step shown failed. */
  protected readonly error = signal<'invalide' | 'Codeinvalide' | 'Tropcourt' | 'identiques' | null>(null);
  protected readonly message = computed(() => {
    const error = this.error();
    return error ? this.texts()[error] : '';
  });
  protected readonly busy = underWay();
  private readonly boxes = viewChild(CodeBoxesComponent);
  private readonly field = viewChild(TextFieldComponent);
  private readonly latest = new Latest();
  private account: Reply = {};

  constructor() {
    this.popUp.cross = () => this.close();
  }

  protected async searchMail(): Promise<void> {
    const reply = await this.ask({ email: this.email() });
    if (!reply) return;
    if ('error' in reply) return this.error.set('invalide');
    this.account = { token: reply.token };
    // A new code takes the place of the former one.
    this.digits.set(['', '', '', '', '']);
    this.code.set(false);
    if (this.index() > 0) void this.popUps.toast(`${this.texts().Saisissezcode} ${this.email()}`);
    this.backto(1);
  }

  protected async verifCode(): Promise<void> {
    this.code.set(true);
    const reply = await this.ask({ code: this.digits().join(''), token: this.account.token });
    if (!reply) return;
    if ('error' in reply) return this.error.set('Codeinvalide');
    this.account = { ...this.account, id_doctor: reply.id_doctor, id_patient: reply.id_patient };
    this.backto(2);
  }

  protected async setPassword(): Promise<void> {
    const against = refusal(this.pwd1(), this.pwd2());
    if (against) return this.error.set(against === 'short' ? 'Tropcourt' : 'identiques');
    const { id_doctor = '', id_patient = '', token } = this.account;
    const reply = await this.ask({ id_doctor: id_doctor ?? '', id_patient: id_patient ?? '', token, password: this.pwd1().trim() });
    if (!reply) return;
    // The code has expired meanwhile: a new one is on its way.
    if ('error' in reply) return this.searchMail();
    await this.busy.run(async () => {
      await this.popUps.success('Mot de passe modifié avec succès');
      await this.popUp.close();
    });
  }

  /** The reply, or null when the request failed, which has then been said, when another one is under way, or when the step was left. */
  private async ask(fields: Fields): Promise<Reply | null> {
    return (await this.busy.run(async () => {
      const current = this.latest.start();
      this.error.set(null);
      const reply = await this.requests.write<Reply>('resetpwd/', fields);
      return current() ? reply : null;
    })) ?? null;
  }

  protected backto(pane: 0 | 1 | 2): void {
    this.latest.drop();
    this.error.set(null);
    this.index.set(pane);
    focusLater(() => this.boxes() ?? this.field());
  }

  /** One step back; from the first one out. */
  protected close(): void {
    const pane = this.index();
    // A new password that is on its way is set, whatever step would be shown.
    if (pane === 2 && this.busy()) return;
    if (pane === 0) void this.popUp.close();
    else this.backto(pane === 2 ? 1 : 0);
  }
}
