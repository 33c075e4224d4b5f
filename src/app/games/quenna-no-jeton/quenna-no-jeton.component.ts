/*
 * Offers two ways to new tokens when the slot machine's purse is empty, beside the countdown to
 * the next ones. Sharing the app refills the purse from here, while the sign-up opens in a modal
 * and does its own refill. A refill reaches the device store but not the `coins` signal, so the
 * opener has to count the purse again after this panel has closed.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { environment } from '../../../environments/environment';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { Sharing } from '../../device/sharing';
import { refillCountdown } from '../hour';
import { SlotPurse } from '../slot-machine/slot-purse';

/** No token is left: the next come with the hour, or at once for sharing the app or for a new account. */
@Component({
  selector: 'app-quenna-no-jeton',
  imports: [IonButton],
  template: `
    <img src="assets/img/quenna/loser.svg" alt="" width="96" height="96" />
    <p><strong>Vous n'avez plus de jeton pour jouer</strong></p>
    <p
      ><strong
        >Revenez dans. <span class="time" role="timer">{{ diff() }}</span></strong
      ></p
    >
    <ion-button expand="block" [disabled]="busy()" (click)="share()"
      ><img slot="start" src="assets/img/quenna/share.svg" alt="" width="24" height="24" />Partager l’application</ion-button
    >
    <span class="or">- OU -</span>
    <ion-button expand="block" fill="outline" (click)="create()"
      ><img slot="start" src="assets/img/quenna/inscrip.svg" alt="" width="24" height="24" />Créer un compte</ion-button
    >
    <p>Et gagnez <strong class="gift">5 pièces QUENNA</strong> gratuites</p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      padding: var(--space-5) var(--space-4);
      text-align: center;
    }
    :host > img {
      align-self: center;
    }
    [slot] {
      margin-inline-end: var(--space-2);
    }
    .time {
      display: block;
      font-size: 2rem;
      font-variant-numeric: tabular-nums;
    }
    .or::before,
    .or::after {
      display: none;
    }
    .or {
      justify-content: center;
    }
    .gift {
      color: var(--vantu-accent);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuennaNoJetonComponent {
  private readonly popUps = inject(PopUps);
  private readonly slotPurse = inject(SlotPurse);
  private readonly sharing = inject(Sharing);
  readonly popUp = inject<PopUp<boolean>>(PopUp);
  protected readonly diff = refillCountdown('00:00');
  protected readonly busy = underWay();

  protected async share(): Promise<void> {
    const outcome = await this.busy.run(() => this.sharing.share({ url: environment.storePage }));
    // Only these two outcomes earn tokens; after any other the panel stays open and the purse is
    // as it was.
    if (outcome !== 'shared' && outcome !== 'copied') return;
    // The tokens must be stored before the panel closes, because the slot machine reads the store
    // again right after that.
    await this.slotPurse.refill();
    await this.popUp.close(true);
  }

  protected async create(): Promise<void> {
    // The sign-up refills the purse before it closes, so nothing is added here, and one that is
    // left early brings no tokens. This panel waits underneath until the modal has gone.
    await this.popUps.modal(() =>
      import('../quenna-create-account/quenna-create-account.component').then((m) => m.QuennaCreateAccountComponent),
    ).closed;
    await this.popUp.close(true);
  }
}
