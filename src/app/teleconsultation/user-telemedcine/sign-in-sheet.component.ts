/*
 * Shows the social sign-in buttons in a bottom sheet and decides, once someone has signed in,
 * where he goes. A patient is sent back into the teleconsultation with his key; anyone else lands
 * on the home screen with a message. The sheet's position is a signal of JoinVisit, so the page
 * can move it too.
 */
import { Component, inject } from '@angular/core';
import { SocialButtonsComponent } from '../../account/social-buttons/social-buttons.component';
import { ThirdPartyApiService } from '../../account/third-party-api.service';
import { FirstScreen } from '../../core/first-screen.service';
import { texts } from '../../core/language.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { BottomSheetComponent } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { JoinVisit } from './join-visit';

/** Lets a visitor sign in, and leads him back to his invitation. */
@Component({
  selector: 'app-sign-in-sheet',
  imports: [BottomSheetComponent, SocialButtonsComponent],
  template: `
    <app-bottom-sheet [fixed]="true" [(state)]="visit.drawerState">
      <h2>{{ texts().Connectez }}</h2>
      <app-social-buttons [googleFirst]="true" [google]="texts().withGoogle" [facebook]="texts().withFb" (signedIn)="goOn()" />
    </app-bottom-sheet>
  `,
  styles: `
    app-bottom-sheet {
      background: var(--vantu-accent);
    }
    h2 {
      padding-block: var(--space-5) var(--space-4);
      color: #fff;
      text-align: center;
    }
  `,
})
export class SignInSheetComponent {
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly statusBar = inject(StatusMessages);
  private readonly thirdParty = inject(ThirdPartyApiService);
  protected readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');

  /**
   * Called by the `signedIn` event, when the session already tells which kind of account it is.
   */
  protected async goOn(): Promise<void> {
    if (this.auth.isAuthenticatedPatient()) {
      // Must be set before `rediraction`, which gets no arguments. The key goes along as `room`,
      // so the patient needn't type it again.
      this.thirdParty.loginFromRequired.set({ from: 'user-telemed-menu', route: 'start', room: this.visit.room() });
      return this.thirdParty.rediraction();
    }
    // The account is a doctor's.
    await this.firstScreen.settled;
    // Awaited, so that the message comes after the change of screen and not before it.
    await this.firstScreen.home();
    this.statusBar.showPatientsOnly();
  }
}
