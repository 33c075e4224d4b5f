/*
 * Shows either a loader or, once FirstScreen reports a missing doctor's record, an error with a
 * retry and a way out. All state lives in FirstScreen; the page only reads its signals and calls
 * it. The record is asked for again by the button or when the subscription in the constructor
 * fires.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { comesBack } from '../../core/comes-back';
import { FirstScreen } from '../../core/first-screen.service';
import { texts } from '../../core/language.service';
import { LogOut } from '../../core/log-out.service';
import { VantuLoaderComponent } from '../../ui/pictures/vantu-loader/vantu-loader.component';

/** Stays in sight until start-up knows the first screen. A secretary whose doctor's record did not come can ask for it again, or leave: she has no menu. */
@Component({
  selector: 'app-config-loading',
  imports: [IonButton, IonContent, VantuLoaderComponent],
  template: `
    <ion-content (click)="goBack()">
      <div class="middle">
        <img src="assets/img/icon.svg" alt="Vantu" width="80" height="80" />
        @if (firstScreen.missingDoctor()) {
          <p>{{ errors().wifi }}</p>
          <ion-button (click)="firstScreen.getDetailsMedecinSec()">{{ network().button }}</ion-button>
          <ion-button fill="clear" (click)="logOut.run()">{{ controls().deconnecter }}</ion-button>
        } @else {
          <app-vantu-loader loaderId="global-loader" />
        }
      </div>
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--vantu-card);
    }
    .middle {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--space-5);
      min-block-size: 100%;
      padding: var(--space-6);
      text-align: center;
    }
  `,
})
export class ConfigLoadingPage {
  protected readonly firstScreen = inject(FirstScreen);
  protected readonly logOut = inject(LogOut);
  protected readonly errors = texts('Erreur-status');
  protected readonly controls = texts('controls');
  protected readonly network = texts('network-status');

  /**
   * Asks again without a tap, but only if the record is still missing and there is no page to go
   * back to. With either condition unmet the chain stops before the request.
   */
  constructor() {
    // A link may have opened its page above.
    comesBack().subscribe(
      () => this.firstScreen.missingDoctor() && !this.firstScreen.canGoBack() && this.firstScreen.getDetailsMedecinSec(),
    );
  }

  /**
   * Called for a click anywhere in the content. A click on one of the buttons bubbles up to here
   * too, after the button's own action.
   */
  protected goBack(): void {
    if (this.firstScreen.canGoBack()) void this.firstScreen.back();
  }
}
