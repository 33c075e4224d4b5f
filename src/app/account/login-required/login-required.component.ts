import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';

/** The screen around the invitation knows where its two buttons lead. */
export interface LoginHost {
  login(): void;
  inscription(): void;
}

/** Invites a visitor to log in or to sign up. */
@Component({
  selector: 'app-login-required',
  imports: [IonButton],
  template: `
    @if (texts().Login) {
      <h1 [style.margin-block-start]="margin_top()">{{ texts().Inscriptionavantu }}</h1>
      <p class="soft">{{ texts().vousavez }}</p>
      <ion-button expand="block" (click)="parent().login()">{{ texts().Login }}</ion-button>
      <ion-button expand="block" fill="outline" (click)="parent().inscription()">{{ logInTexts().Inscription }}</ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      max-inline-size: 480px;
      margin-inline: auto;
      padding: var(--space-5);
    }
    h1,
    p {
      text-align: center;
    }
    p {
      margin-block-end: var(--space-3);
    }
  `,
})
export class LoginRequiredComponent {
  readonly parent = input.required<LoginHost>();
  /** The title's distance from the top, with its unit. */
  readonly margin_top = input('0');
  protected readonly texts = texts('login-required');
  protected readonly logInTexts = texts('login');
}
