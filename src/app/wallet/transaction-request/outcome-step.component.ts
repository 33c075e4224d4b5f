/*
 * Shows how a payout ended, chosen by its status. A paid one gets its sums, from the amount asked
 * for down to what was transferred, and a button for the tax certificate; a refused one gets the
 * reason and a button to try again. Both buttons only emit, and the parent acts on them. Any other
 * status leaves the step empty.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { refresh } from 'ionicons/icons';
import type { TransferRecord } from '../../records/wallet';
import { DrawnSignComponent } from '../../ui/pictures/drawn-sign/drawn-sign.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { netOf } from '../payout-steps';

/** How a payout ended: paid, or its document refused. */
@Component({
  selector: 'app-outcome-step',
  imports: [DrawnSignComponent, IonButton, IonIcon],
  template: `
    @switch (request().status) {
      @case ('DONE') {
        <app-drawn-sign kind="added" />
        <h1>Virement effectué avec succès</h1>
        <dl class="card sums">
          <div
            ><dt>Montant demandé</dt><dd>{{ request().amount }} TND</dd></div
          >
          <div
            ><dt>Retenu à la source</dt><dd class="less">-{{ request().amount_rs }} TND</dd></div
          >
          @if (+request().transfer_fees !== 0) {
            <div
              ><dt>Frais de virement</dt><dd class="less">-{{ request().transfer_fees }} TND</dd></div
            >
          }
          <div
            ><dt>Montant brut</dt><dd>{{ netOf(request()) }} TND</dd></div
          >
        </dl>
        <ion-button expand="block" (click)="certificate.emit()">CERTIFICAT DE RETENUE D'IMPÔT</ion-button>
      }
      @case ('FAIL') {
        <app-drawn-sign kind="refused" />
        <p class="reason">{{ request().reason }}</p>
        <p>Votre document est refusé <br />veuillez réessayer</p>
        <ion-button expand="block" (click)="again.emit()"><ion-icon slot="start" [icon]="refresh" />Réessayer</ion-button>
      }
    }
  `,
  styleUrl: './step.css',
  styles: `
    .reason {
      color: var(--vantu-danger);
      font-size: 1.25rem;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
  `,
})
export class OutcomeStepComponent {
  /**
   * Its amounts are printed as the record gives them, and only the remainder is formatted. The fee
   * may be a text such as "0.000", which the template turns into a number so that its line is left
   * out.
   */
  readonly request = input.required<TransferRecord>();
  readonly certificate = output();
  /**
   * Carries no value: the parent already has the payout and decides where the doctor starts over.
   */
  readonly again = output();
  /**
   * Takes fee and withheld sum from the record and doesn't compute them anew: 250 less 7 less 25
   * gives 218.000.
   */
  protected readonly netOf = netOf;
  protected readonly refresh = refresh;
}
