/*
 * Shown when the position is missing for another reason than a refused right or an unknown
 * failure. One button only closes the dialog, the other opens the phone's location settings first.
 * The path through the settings is kept left to right, so that it reads in order in an Arabic
 * screen too.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import { PhoneSettings } from '../../device/settings-pages';

/** Says where the phone lets the app read the position, and leads there. */
@Component({
  selector: 'app-location-dialog',
  imports: [IonButton],
  template: `
    <img src="assets/img/icon.svg" alt="" width="48" height="48" />
    <h2>{{ texts().activer }}</h2>
    <p dir="ltr">Settings > Apps > Application manager > Vantu > Autorisations > Localisation</p>
    <div class="row">
      <ion-button fill="clear" (click)="popUp.close()">{{ texts().Annuler }}</ion-button>
      <ion-button (click)="localisaton()">{{ texts().Activez }}</ion-button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      padding: var(--space-5);
    }
    img {
      align-self: flex-end;
      animation: fade-from-nothing 600ms 1s backwards;
    }
    h2 {
      text-transform: uppercase;
    }
    p {
      font-weight: 600;
    }
    .row {
      justify-content: flex-end;
    }
  `,
})
export class LocationDialogComponent {
  private readonly settings = inject(PhoneSettings);
  protected readonly popUp = inject(PopUp);
  protected readonly texts = texts('user-doc');

  protected async localisaton(): Promise<void> {
    // The dialog closes only once this call has settled; if it rejects, the dialog stays open and
    // the person can try again or cancel.
    await this.settings.openLocation();
    await this.popUp.close();
  }
}
