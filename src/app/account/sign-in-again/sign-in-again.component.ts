/*
 * Offers the log-in form and the buttons of other services in a panel, and closes it once either
 * has signed somebody in. The form calls `goOn`, which looks after the language too; leaving by
 * the cross has to be agreed to first.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Guide } from '../../core/guide.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { CloseBarComponent } from '../../ui/panels/close-bar/close-bar.component';
import { LoginFormComponent } from '../login-form/login-form.component';
import { SocialButtonsComponent } from '../social-buttons/social-buttons.component';

/** Lies over the page of whoever was writing, waiting or talking when his session ended: once signed in again, he goes on there. */
@Component({
  selector: 'app-sign-in-again',
  imports: [CloseBarComponent, IonContent, LoginFormComponent, SocialButtonsComponent],
  template: `
    <app-close-bar />
    <ion-content>
      <div class="column">
        <h1>{{ texts().Connexion }}</h1>
        <p>{{ errors().session }}</p>
        <app-login-form [goOn]="goOn" />
        <p>{{ texts().or }}</p>
        <app-social-buttons [facebook]="texts().facebook" [google]="texts().google" (signedIn)="close()" />
      </div>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--vantu-card);
    }
    h1,
    p {
      text-align: center;
    }
  `,
})
export class SignInAgainComponent {
  private readonly auth = inject(Session);
  private readonly guide = inject(Guide);
  private readonly language = inject(LanguageService);
  private readonly popUp = inject(PopUp);
  protected readonly texts = texts('login');
  protected readonly errors = texts('Erreur-status');
  protected readonly close = () => this.popUp.close();
  /** A doctor gets French, as on the log-in page. */
  protected readonly goOn = async () => {
    // The panel closes first; the language is chosen afterwards, from the session that the log-in
    // has opened.
    await this.close();
    // Without `medecin` data both ids are undefined and the language stays. A secretary has the
    // doctor's id beside her own, so looking at `id_doctor` alone would switch hers as well.
    const { id_doctor, id_secretary } = this.auth.medecin()?.data ?? {};
    if (id_doctor && !id_secretary) await this.language.choose('fr');
  };

  constructor() {
    // Closes the panel if `agrees` resolves to true and leaves it open otherwise; the argument is
    // true when the session isn't held.
    this.popUp.cross = async () => {
      if (await this.guide.agrees(!this.auth.isHeld())) await this.close();
    };
  }
}
