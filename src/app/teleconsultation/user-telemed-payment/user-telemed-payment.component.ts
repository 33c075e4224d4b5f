/*
 * Shows what one teleconsultation costs beneath its details and, when `payment` is truthy, adds a
 * page header and a pay button. Both forms render the same `summary` template, so a change to it
 * reaches both. A tap on the button runs `lancerPay`, which hands the record to the payments
 * service and, on success, marks the payment in the record and in the `paid` signal. That signal
 * then hides the button and refreshes the details. Neither the summary's content nor the button
 * appears until the texts hold `Effectuer`.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { arrowForward } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { underWay } from '../../core/under-way';
import type { TeleconsultListItem } from '../../records/teleconsult';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { TeleconsultPayments } from '../payments.service';
import { RdvdetailsComponent } from '../rdvdetails/rdvdetails.component';
import { feeOf, paidIn } from '../summary';

/** What a teleconsultation costs. As a panel of its own it also takes the payment. */
@Component({
  selector: 'app-user-telemed-payment',
  imports: [IonButton, IonContent, IonIcon, IonSpinner, NgTemplateOutlet, PageHeaderComponent, RdvdetailsComponent],
  template: `
    @if (payment()) {
      <app-page-header [title]="texts().Honoraires" />
      <ion-content>
        <ng-container [ngTemplateOutlet]="summary" />
      </ion-content>
      @if (texts().Effectuer && !paid()) {
        <footer>
          <ion-button expand="block" color="success" [disabled]="loadingPayement()" (click)="lancerPay()">
            {{ texts().Effectuer }}
            @if (loadingPayement()) {
              <ion-spinner slot="end" name="crescent" aria-hidden="true" />
            } @else {
              <ion-icon slot="end" class="mirror" [icon]="forward" />
            }
          </ion-button>
        </footer>
      }
    } @else {
      <ng-container [ngTemplateOutlet]="summary" />
    }
    <ng-template #summary>
      @if (texts().Effectuer) {
        <section class="column" tabindex="0" [attr.aria-label]="texts().Effectuer">
          <h1>{{ texts().Effectuer }}</h1>
          <app-rdvdetails [rdv]="shown()" />
          @if (fee(); as fee) {
            <p class="card row"
              ><span class="grow">{{ texts().Honoraires }}</span
              ><strong
                ><bdi dir="ltr">{{ fee.amount }} {{ fee.currency === '978' ? '€' : texts().TND }}</bdi></strong
              ></p
            >
          }
        </section>
      }
    </ng-template>
  `,
  styles: `
    strong {
      font-size: 1.25rem;
    }
    footer {
      padding: var(--space-3) var(--space-4) calc(var(--space-4) + env(safe-area-inset-bottom));
      background: var(--vantu-card);
      box-shadow: var(--shadow-high);
    }
    ion-button {
      max-inline-size: 640px;
      margin-inline: auto;
    }
  `,
})
export class UserTelemedPaymentComponent {
  private readonly payments = inject(TeleconsultPayments);

  /** The opener's own record: once it is paid, it says so. */
  readonly rdv = input.required<TeleconsultListItem>();
  /** Opened to pay, not only to show the fee. */
  readonly payment = input<unknown>();

  protected readonly texts = texts('user-wallet');
  /**
   * While a payment runs, this disables the button and swaps its arrow for a spinner.
   */
  protected readonly loadingPayement = underWay();
  protected readonly forward = arrowForward;
  protected readonly paid = signal(false);
  /**
   * Writing `payed` into the record notifies no signal, because `rdv` still holds the same object.
   * Reading `paid` here and returning a copy gives the details a new reference to render.
   */
  protected readonly shown = computed(() => (this.paid() ? { ...this.rdv(), payed: 1 as const } : this.rdv()));
  /**
   * A falsy fee leaves the price card out of the summary.
   */
  protected readonly fee = computed(() => feeOf(this.rdv()));

  protected async lancerPay(): Promise<void> {
    // Read once before the wait, so the record marked below is the one that was paid for, even if
    // the input changes meanwhile.
    const rdv = this.rdv();
    // A falsy result ends here: the record stays as it was and the button remains for another try.
    if (!(await this.loadingPayement.run(() => this.payments.pay(rdv, paidIn(rdv))))) return;
    // Changes the lent object in place, which is how the opener learns of the payment.
    rdv.payed = 1;
    this.paid.set(true);
  }
}
