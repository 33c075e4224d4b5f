/*
 * Lays out one payment as a card of label and value pairs. The payment arrives whole through the
 * `transaction` input, and nothing is requested here. `rows` pairs the translated labels with its
 * fields, and the template just loops over the pairs, so their order there is the order on the
 * screen.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { clockTime, monthDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import type { PatientTransactionRecord } from '../../records/wallet';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { inEuros } from '../transactions';

/** One payment of a patient for a teleconsultation. */
@Component({
  selector: 'app-user-telemed-wallet-detail',
  imports: [IonContent, PageHeaderComponent],
  template: `
    <app-page-header picture="assets/telemed/wallet.svg" [title]="texts().Transaction" />
    <ion-content>
      <div class="column">
        <header>
          <h1
            >{{ texts().Transaction }} <bdi>{{ transaction().num_transaction }}</bdi></h1
          >
          <p class="soft"
            ><span class="capital">{{ day() }}</span></p
          >
        </header>
        <dl class="card">
          @for (row of rows(); track $index) {
            <div
              ><dt class="soft capital">{{ row[0] }}</dt
              ><dd class="capital"
                ><bdi>{{ row[1] }}</bdi></dd
              ></div
            >
          }
        </dl>
      </div>
    </ion-content>
  `,
  styles: `
    header {
      text-align: center;
    }
    .capital {
      display: inline-block;
    }
    .capital::first-letter {
      text-transform: uppercase;
    }
    dl {
      margin: 0;
      padding-block: var(--space-2);
    }
    dl div {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 var(--space-4);
      padding-block: var(--space-3);
    }
    dl div + div {
      border-block-start: 1px solid var(--vantu-line);
    }
    dd {
      margin: 0;
      margin-inline-start: auto;
      font-weight: 600;
      text-align: end;
      overflow-wrap: anywhere;
    }
  `,
})
export class UserTelemedWalletDetailComponent {
  /**
   * Taken off its service and called as `this.local(...)`, so it has to work without the service
   * as its `this`.
   */
  private readonly local = inject(LanguageService).local;
  /**
   * The list's `goDetail` passes the payment under this very name; rename both together. Reading a
   * required input before it is set throws, hence the reads inside `computed`.
   */
  readonly transaction = input.required<PatientTransactionRecord>();
  protected readonly texts = texts('user-wallet');
  protected readonly day = computed(() => monthDate(this.transaction().date_time_transaction));
  protected readonly rows = computed(() => {
    const [payment, names] = [this.transaction(), this.texts()];
    // The price is printed as it came, without rounding. A price of 25 with currency 978, as
    // number or string, gives "25 " and the euro label; any other currency gets the `dtn` label.
    return [
      [names.ID, payment.num_transaction],
      [names.Pour, this.local(payment, 'doctor')],
      [names.Specialite, this.local(payment, 'speciality')],
      [names.Le, this.day()],
      [names.a, clockTime(payment.date_time_transaction)],
      [names.Prix, `${payment.rdv.price} ${inEuros(payment) ? names.euro : names.dtn}`],
    ];
  });
}
