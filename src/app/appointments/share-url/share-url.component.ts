/*
 * Shows a prompt with two ways out: sharing hands the invitation on and closes the pop-up,
 * declining only closes it. The link is built from the telekey in the server's reply, and the date
 * parts become the text that goes with it.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { arrowForward } from 'ionicons/icons';
import { PopUp } from '../../core/pop-ups.service';
import { joinAddress, VideoInvitation } from '../../live/video-invitation.service';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** Offers to send the link of a new teleconsultation to the patient. */
@Component({
  selector: 'app-share-url',
  imports: [IonButton, IonIcon],
  host: { dir: 'ltr', lang: 'fr' },
  template: `
    <h2>Partager le lien</h2>
    <img src="assets/telemed/share.svg" alt="" />
    <p>Partagez le lien de la consultation avec votre patient à travers des autres canaux </p>
    <ion-button expand="block" (click)="share()">Partager</ion-button>
    <ion-button fill="clear" color="medium" (click)="popUp.close()">Pas maintenant<ion-icon slot="end" [icon]="forward" /></ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      padding: var(--space-5) var(--space-4) var(--space-3);
      background: var(--vantu-card);
      text-align: center;
    }
    img {
      inline-size: 150px;
      block-size: 150px;
      margin-inline: auto;
    }
  `,
})
export class ShareUrlComponent {
  private readonly invitation = inject(VideoInvitation);
  protected readonly popUp = inject(PopUp);

  /** The server's reply to the creation. */
  readonly url = input.required<{ telekey: string }>();
  /** "DD/MM/YYYY" and "HH:mm". */
  readonly date = input.required<readonly string[]>();
  protected readonly forward = arrowForward;

  /**
   * Reads the required inputs at the click, when the opener has long set them; reading one that
   * was never set throws.
   */
  protected share(): void {
    // The parts are joined in the order given: "DD/MM/YYYY" and "HH:mm" become "DD/MM/YYYY à
    // HH:mm".
    void this.invitation.share(this.date().join(' à '), joinAddress(this.url().telekey));
    // Doesn't wait for the sharing to finish, so the prompt closes whatever its outcome.
    void this.popUp.close();
  }
}
