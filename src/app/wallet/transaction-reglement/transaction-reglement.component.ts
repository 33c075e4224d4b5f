/*
 * Lists the rules of a payout in a small pop-up with one button that closes it. The texts are
 * fixed, and nothing is sent back to the opener, which merely learns that the pop-up was closed.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { PopUp } from '../../core/pop-ups.service';

/** The rules of a payout. */
@Component({
  selector: 'app-transaction-reglement',
  imports: [IonButton],
  template: `
    <h1>Règlement</h1>
    @for (msg of msgs; track msg) {
      <p>{{ msg }}</p>
    }
    <ion-button expand="block" (click)="popUp.close()">OK</ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      padding: var(--space-5);
      text-align: center;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class TransactionReglementComponent {
  protected readonly popUp = inject(PopUp);
  /**
   * The figures 50, 7 and 500 repeat the constants in payout-steps, so both places must change
   * together. The template tracks the lines by their text, so no two should be alike.
   */
  protected readonly msgs = [
    'Le montant minimum est de 50 TND',
    'Le montant demandé ne doit pas être supérieur à votre solde',
    'Retenue à la source, sera déduite de la totalité du montant',
    'Des frais de virement de 7 TND seront déduits de la totalité du montant si le montant est inférieur à 500 TND',
  ];
}
