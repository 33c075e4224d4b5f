/*
 * Fetches the signed-in patient's payments as soon as the component is created and lists them as
 * cards. The answer lands in `transactions`, `shown` narrows it by the search text in `txt`, and
 * the template draws what `shown` gives. A tap hands the payment's record on to the detail panel.
 * A failed load offers another try, which runs the same `getTransaction` again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { walletOutline } from 'ionicons/icons';
import { monthDate, translatedDateAtTime } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { plainLetters } from '../../core/letters';
import { PopUps } from '../../core/pop-ups.service';
import { Reading } from '../../core/reading';
import type { PatientTransactionRecord } from '../../records/wallet';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { SearchNameDirective } from '../../ui/fields/search-name.directive';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { inEuros } from '../transactions';
import { Wallet } from '../wallet.service';

/** What the patient has paid for his teleconsultations, the newest first. */
@Component({
  selector: 'app-user-telemed-wallet',
  imports: [
    EmptyStateComponent,
    IonContent,
    IonSearchbar,
    LoadFailedComponent,
    PageHeaderComponent,
    SearchNameDirective,
    SkeletonListComponent,
  ],
  template: `
    <app-page-header picture="assets/telemed/wallet.svg" [title]="menu().Transactions">
      @if (transactions.value()) {
        <ion-searchbar below [placeholder]="texts().search" [debounce]="100" (ionInput)="txt.set($event.detail.value ?? '')" />
      }
    </app-page-header>
    <ion-content>
      <div class="column">
        @if (transactions.failed()) {
          <app-load-failed (again)="getTransaction()" />
        } @else if (!transactions.value()) {
          <app-skeleton-list />
        } @else {
          @for (payment of shown(); track payment.num_transaction) {
            <button type="button" class="plain card row" (click)="goDetail(payment)">
              <span class="grow">
                <small class="soft date">{{ monthDate(payment.date_time_transaction) }}</small>
                <span class="line"
                  >{{ texts().Payement }}
                  <b
                    ><bdi>{{ local(payment, 'doctor') }}</bdi></b
                  >
                  {{ texts().Pourrdv }}
                  <b
                    ><bdi dir="ltr">{{ translatedDateAtTime(payment.rdv.datetime) }}</bdi></b
                  ></span
                >
              </span>
              <span class="sum"
                ><b>{{ payment.rdv.price }}</b
                ><small>{{ inEuros(payment) ? texts().euro : texts().dtn }}</small></span
              >
            </button>
          } @empty {
            <app-empty-state [icon]="icon" title="Aucun mouvement financier..." />
          }
        }
      </div>
    </ion-content>
  `,
  styles: `
    .card {
      display: flex;
      hyphens: auto;
    }
    .date::first-letter {
      text-transform: uppercase;
    }
    .date,
    .line {
      display: block;
    }
    .sum {
      display: flex;
      flex: none;
      flex-direction: column;
      inline-size: min-content;
      text-align: end;
    }
    .sum b {
      font-size: 1.375rem;
      line-height: 1.2;
    }
    .sum small {
      line-height: 1.25;
    }
  `,
})
export class UserTelemedWalletComponent {
  private readonly popUps = inject(PopUps);
  private readonly wallet = inject(Wallet);
  protected readonly texts = texts('user-wallet');
  protected readonly menu = texts('telemedMenu');
  protected readonly local = inject(LanguageService).local;
  protected readonly icon = walletOutline;
  /**
   * Angular templates reach only members of their class, so the imported functions are set on
   * fields to be called from there.
   */
  protected readonly monthDate = monthDate;
  protected readonly translatedDateAtTime = translatedDateAtTime;
  protected readonly inEuros = inEuros;
  /**
   * The template asks `failed()` first, then whether there is a value. An empty array counts as a
   * value, so a patient without payments sees the empty state and not the skeleton for ever.
   */
  protected readonly transactions = new Reading<readonly PatientTransactionRecord[]>();
  /**
   * Set from the search bar, which waits for a pause of 100 ms in the typing; a null value from it
   * becomes an empty string.
   */
  protected readonly txt = signal('');
  /**
   * Filtering makes a new array and keeps the order, so the list stays as `ownPayments` sorted it
   * and the loaded value is untouched.
   */
  protected readonly shown = computed(() => {
    // Both the typed text and the payment's words go through `plainLetters`, so that they are
    // compared in the same form. The trim keeps a space left at the end from hiding matches.
    const wanted = plainLetters(this.txt().trim());
    // Number, doctor and speciality become one string in this order. Typing a number and then the
    // doctor's name can match across the space, the other way round doesn't; price and date aren't
    // searched.
    const words = (payment: PatientTransactionRecord) =>
      plainLetters([payment.num_transaction, this.local(payment, 'doctor'), this.local(payment, 'speciality')].join(' '));
    // The fallback covers the time before the first answer. An empty search keeps the whole list,
    // as every string includes the empty one.
    return (this.transactions.value() ?? []).filter((payment) => words(payment).includes(wanted));
  });

  /**
   * A constructor can't await, so the promise is let go with `void`; the template follows the
   * outcome through `transactions`.
   */
  constructor() {
    void this.getTransaction();
  }

  /**
   * Calls `ownPayments` anew each time, so a retry sends a fresh request. For somebody who isn't a
   * signed-in patient that gives an empty list without a request, and so the empty state.
   */
  protected async getTransaction(): Promise<void> {
    await this.transactions.read(this.wallet.ownPayments());
  }

  /**
   * The key `transaction` must match the detail component's required input. Its code is imported
   * when a card is tapped, and the record already loaded is passed on, so no second request is
   * needed.
   */
  protected goDetail(transaction: PatientTransactionRecord): void {
    void this.popUps.modal(() => import('./user-telemed-wallet-detail.component').then((m) => m.UserTelemedWalletDetailComponent), {
      transaction,
    });
  }
}
