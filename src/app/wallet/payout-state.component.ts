/*
 * Tells the doctor what a payout is waiting for, with a sign and a short text. A refusal is tested
 * first, so it wins even when a signed document was uploaded; after that the upload decides
 * between waiting for the check and still having to sign. The host has no box of its own, so sign
 * and text are laid out directly by the parent.
 */
import { Component, input } from '@angular/core';
import type { TransferRecord } from '../records/wallet';
import { DrawnSignComponent } from '../ui/pictures/drawn-sign/drawn-sign.component';

/** Who has to do something now about a payout that was asked for. */
@Component({
  selector: 'app-payout-state',
  imports: [DrawnSignComponent],
  template: `
    @let refused = payout().status === 'FAIL';
    <app-drawn-sign [kind]="refused ? 'refused' : 'waiting'" />
    <span>
      @if (refused) {
        <b>Vous avez une demande réfusée</b>
        Merci de retraiter votre demande
      } @else if (payout().upload) {
        <b>Vous avez une demande en cours de vérification</b>
        Votre note de débours est en cours de vérification dans un délai de <strong>72 heures</strong> ouvrables, merci de patienter.
      } @else {
        <b>Débours non signé</b>
        Veuillez imprimer le document, le signer, mettre le caché et l'envoyer
      }
    </span>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-drawn-sign {
      flex: none;
      inline-size: 56px;
    }
    b {
      display: block;
    }
  `,
})
export class PayoutStateComponent {
  /**
   * Meant for an open or a refused payout: any status other than FAIL is told as one still
   * waiting.
   */
  readonly payout = input.required<TransferRecord>();
}
