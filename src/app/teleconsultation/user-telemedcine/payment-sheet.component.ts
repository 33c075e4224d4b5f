/*
 * Offers a card for each currency in which the consultation has a fee, and pays the record in the
 * ticked one. The appointment from JoinVisit feeds both the cards and the first tick, `toggle`
 * changes the tick, and `lancerPay` sends record and currency to the payment service. Only a
 * payment that succeeded, for a consultation still at the payment step, is reported back through
 * `visit.paid`.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { arrowForward, checkmarkCircle, ellipseOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { underWay } from '../../core/under-way';
import { isFee } from '../../doctors/fees';
import { BottomSheetComponent } from '../../ui/panels/bottom-sheet/bottom-sheet.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { TeleconsultPayments } from '../payments.service';
import { type Currency, paidIn } from '../summary';
import { JoinVisit, Step } from './join-visit';

/** The patient chooses dinars or euros, and pays. */
@Component({
  selector: 'app-payment-sheet',
  imports: [BottomSheetComponent, IonButton, IonIcon, IonSpinner],
  template: `
    <app-bottom-sheet [fixed]="true" [(state)]="visit.drawerState">
      <h2 lang="fr">Type de paiement</h2>
      @for (card of cards(); track card.currency) {
        <button
          type="button"
          class="plain row"
          role="checkbox"
          [attr.aria-checked]="card.currency === currency()"
          (click)="toggle(card.currency)"
        >
          <ion-icon [icon]="card.currency === currency() ? icons.checkmarkCircle : icons.ellipseOutline" />
          <strong class="grow"
            ><bdi dir="ltr">{{ card.label }}</bdi></strong
          >
          @if (card.currency === '978') {
            <img src="assets/img/mastercard.svg" alt="" width="35" />
          }
        </button>
      }
      <ion-button expand="block" color="success" [disabled]="loadingPayement()" (click)="lancerPay()">
        {{ texts().Effectuer }}
        @if (loadingPayement()) {
          <ion-spinner slot="end" name="crescent" aria-hidden="true" />
        } @else {
          <ion-icon slot="end" class="mirror" [icon]="icons.arrowForward" />
        }
      </ion-button>
    </app-bottom-sheet>
  `,
  styles: `
    h2 {
      padding-block-start: var(--space-4);
    }
    .row {
      inline-size: 100%;
      min-block-size: 56px;
      margin-block-start: var(--space-2);
      padding-inline: var(--space-4);
      border: 2px solid var(--vantu-line);
      border-radius: var(--radius);
    }
    .row ion-icon {
      color: var(--vantu-ink-soft);
      font-size: 26px;
    }
    [aria-checked='true'] {
      border-color: var(--vantu-accent);
      background: var(--vantu-accent-soft);
    }
    [aria-checked='true'] ion-icon {
      color: var(--vantu-accent);
    }
    ion-button {
      margin-block-start: var(--space-4);
    }
  `,
})
export class PaymentSheetComponent {
  private readonly payments = inject(TeleconsultPayments);
  protected readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
  protected readonly icons = { arrowForward, checkmarkCircle, ellipseOutline };
  protected readonly loadingPayement = underWay();
  /**
   * Recomputed whenever the appointment changes, so a new fee shows on its card while the sheet is
   * open. Before there is an appointment, the empty object leaves both fees undefined instead of
   * throwing.
   */
  protected readonly cards = computed(() => {
    const { prix, prix_euro } = this.visit.rdv() ?? {};
    const fees: { currency: Currency; label: string; fee: typeof prix }[] = [
      { currency: '788', label: `${prix} TND`, fee: prix },
      { currency: '978', label: `${prix_euro} €`, fee: prix_euro },
    ];
    // The filter runs on the fee, not on the label: the labels are built for both currencies
    // beforehand, even where a fee is missing.
    return fees.filter(({ fee }) => isFee(fee));
  });
  /** The patient's choice stays when the practice changes something else. */
  protected readonly currency = linkedSignal(computed(() => paidIn(this.visit.rdv() ?? {})));

  /** Of two cards always one is ticked: unticking it ticks the other. */
  protected toggle(currency: Currency): void {
    // Undefined when the tapped card is the only one on offer.
    const other = this.cards().find((card) => card.currency !== currency)?.currency;
    // With '978' ticked, a tap on '978' gives '788' if that card exists, otherwise '978' stays. A
    // tap on '788' simply ticks '788'. So a tap never leaves the sheet without a currency to pay
    // in.
    this.currency.update((ticked) => (ticked === currency ? (other ?? currency) : currency));
  }

  /**
   * Run by the button, which is disabled while `loadingPayement` is set, so a second tap doesn't
   * start another payment meanwhile.
   */
  protected async lancerPay(): Promise<void> {
    // Taken before the wait, since the signal may hold another object by the time the payment
    // ends; this copy says what was paid for.
    const record = this.visit.record();
    // Ends here without a record, or when the payment didn't come out true; the sheet then stays
    // open with the same choice.
    if (!record || !(await this.loadingPayement.run(() => this.payments.pay(record, this.currency())))) return;
    // Compared by id, because a consultation that was merely moved, say from 10:00 on one day to
    // 10:00 on the next, arrives as a new object and must still count as paid. A patient who has
    // meanwhile gone to another consultation or another step isn't pushed forward from there.
    if (this.visit.record()?.id === record.id && this.visit.step() === Step.Payment) this.visit.paid();
  }
}
