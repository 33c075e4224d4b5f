/*
 * Leads through mail, code and new password with a single `ResetStepComponent`, which `index`
 * switches from step to step. That form emits the promise of each reply; `next` awaits it, keeps
 * what later requests need in `account` and moves on. The token comes with the mail's reply and
 * the ids with the code's, so the steps have to be taken in this order.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { type ResetReply, ResetStepComponent } from '../reset-step/reset-step.component';

/** What the log-in opens for a forgotten password: three steps, with a way back from each. */
@Component({
  selector: 'app-reset-pwd',
  imports: [IonButton, IonContent, PageHeaderComponent, ResetStepComponent],
  template: `
    @let words = texts();
    @let common = controls();
    @let step = index();
    @if (common.retour) {
      <app-page-header [label]="common.retour" [ownBack]="true" (back)="close()" />
      <ion-content>
        <app-reset-step
          #form
          [step]="step"
          [nullRefuses]="true"
          [texts]="stepTexts()"
          [button]="step === 0 ? common.valider : step === 1 ? words.Verifiercode : words.Modifier"
          [account]="step === 2 ? account() : { token: account().token }"
          (sent)="next($event)"
        >
          <h1>{{ step === 0 ? words.Recuperer : step === 1 ? codeTexts().verifiez : words.Changezpwd }}</h1>
          <p class="soft">
            @if (step === 1) {
              {{ codeTexts().saisissez }} <bdi>{{ form.email() }}</bdi>
            } @else {
              {{ step === 0 ? words.Saisissez : words.TapezNouveau }}
            }
          </p>
          @if (step === 1) {
            <ion-button fill="clear" [disabled]="!!form.code.left()" (click)="searchMail()"
              >{{ codeTexts().renvoyer }}{{ form.code.left() }}</ion-button
            >
          }
          <ion-button fill="clear" (click)="leave()">{{ words.Seconnecter }}</ion-button>
        </app-reset-step>
      </ion-content>
    }
  `,
  styles: 'ion-content { --background: var(--vantu-card) }',
})
export class ResetPwdComponent {
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  protected readonly texts = texts('reset-pwd');
  protected readonly controls = texts('controls');
  private readonly labels = texts('labels');
  protected readonly codeTexts = texts('code');
  /**
   * `Email` is spread last and so wins over a text of that name in the section.
   */
  protected readonly stepTexts = computed(() => ({ ...this.texts(), Email: this.labels().email }));
  protected readonly index = signal<0 | 1 | 2>(0);
  /**
   * The ids are passed to the form at the last step only; whoever goes back to the code sends the
   * token alone, though the ids are still kept here.
   */
  protected readonly account = signal<{ token?: string; id_doctor?: string; id_patient?: string }>({});
  /**
   * Undefined until the texts have come, since the template draws the form only then.
   */
  private readonly form = viewChild(ResetStepComponent);

  /**
   * A null reply leaves the step and the account as they are, so the user can try again.
   */
  protected async next(answer: Promise<ResetReply | null>): Promise<void> {
    const reply = await answer;
    if (!reply) return;
    if (this.index() === 0) {
      // Replaces the whole record, which drops the ids of an account that was looked up before.
      this.account.set({ token: reply.token });
      this.index.set(1);
    } else if (this.index() === 1) {
      // The token stays the one from the mail, whatever this reply holds. With token 't', a reply
      // of `{ id_doctor: null, id_patient: '4' }` gives `{ id_doctor: '', id_patient: '4', token:
      // 't' }`.
      this.account.update(({ token }) => ({ id_doctor: reply.id_doctor ?? '', id_patient: reply.id_patient ?? '', token }));
      this.index.set(2);
    } else {
      // Awaited, so that the pop-up with the form closes only after this message is done.
      await this.popUps.success('Mot de passe modifié avec succès');
      await this.popUp.close();
    }
  }

  /** Sends another code, which takes the place of the former one. */
  protected async searchMail(): Promise<void> {
    const form = this.form();
    const reply = await form?.searchMail();
    // Without a reply the former token is kept.
    if (!reply) return;
    this.account.set({ token: reply.token });
    void this.popUps.toast(`${this.codeTexts().saisissez} ${form?.email()}`);
  }

  /** For another account nobody waits for this one's code any more. */
  protected leave(): void {
    this.form()?.forget();
    void this.popUp.close();
  }

  /** One step back; from the first one out. */
  protected close(): void {
    const step = this.index();
    // Going back clears nothing: from 2 to 1 the typed code is still in its boxes.
    if (step === 0) void this.popUp.close();
    else this.index.set(step === 2 ? 1 : 0);
  }
}
