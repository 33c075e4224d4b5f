/*
 * Shows the doctor's balance, a payout that is still open, and payments and payouts merged into
 * one list. A single load brings all of it, and its answer sets the balance and the open payout
 * besides returning the rows. Opening the payouts leads to a new load when that panel closes,
 * since a payout may have been asked for there.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { walletOutline } from 'ionicons/icons';
import { dateAtTime } from '../../core/dates';
import { Panels } from '../../core/panels';
import type { BalanceRecord, TransactionRecord, TransferRecord } from '../../records/wallet';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { MoneyRowComponent } from '../money-row.component';
import { movementsOf, type WalletMovement, written } from '../movements';
import { PayoutStateComponent } from '../payout-state.component';
import { dinars, isOpen, least } from '../payout-steps';
import { inEuros } from '../transactions';
import { Wallet } from '../wallet.service';

/** What the doctor's teleconsultations have brought in, beside his waiting room. */
@Component({
  selector: 'app-room-wallet',
  imports: [EmptyStateComponent, IonButton, IonContent, MoneyRowComponent, PagedListComponent, PayoutStateComponent],
  templateUrl: './room-wallet.component.html',
  styleUrl: './room-wallet.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class RoomWalletComponent {
  private readonly panels = inject(Panels);
  private readonly wallet = inject(Wallet);

  /**
   * Zero until the first answer, which also keeps canAsk false until then.
   */
  private readonly balance = signal<BalanceRecord>({ sold: 0, rs: 0 });
  /**
   * Split for two type sizes: a balance of 1234.5 becomes "1234" and "500".
   */
  protected readonly amount = computed(() => written(this.balance().sold));
  /**
   * Below the smallest payout no amount could be valid, so asking makes no sense; a balance of
   * exactly 50 is enough.
   */
  protected readonly canAsk = computed(() => this.balance().sold >= least);
  /** A payout on its way: beside it no other can be asked for. */
  protected readonly request = signal<TransferRecord | undefined>(undefined);
  protected readonly transactions = new PagedList<WalletMovement>(
    async (_page, current) => {
      // The first three calls must succeed or the whole load fails. The paid payouts are an extra:
      // without them the list shows payments alone.
      const [balance, requests, payments, paidOut] = await Promise.all([
        this.wallet.balance(),
        this.wallet.transfers(),
        this.wallet.payments(),
        // Without the payouts the payments still stand.
        this.wallet.transfers({ paid: true }).catch(() => []),
      ]);
      // The same guard as for any loader with side effects: an outdated load returns its rows but
      // leaves the signals alone.
      if (current()) {
        this.balance.set(balance);
        // Of the open payouts the last one in the service's order is taken; refused and paid ones
        // are left out, and with none open the signal becomes undefined.
        this.request.set(requests.filter(isOpen).at(-1));
      }
      return movementsOf(payments, paidOut);
    },
    { pageSize: Infinity },
  );

  protected readonly icon = walletOutline;
  protected readonly format = dateAtTime;
  protected readonly inEuros = inEuros;
  /**
   * The price may come as text, so it is made a number first: "45" is written as 45.000.
   */
  protected readonly price = ({ rdv }: TransactionRecord) => dinars(Number(rdv.price));

  constructor() {
    void this.transactions.restart();
  }

  /** Opens the doctor's payouts, and the way to the next one. */
  protected async requestTrans(): Promise<void> {
    // The refresh has to wait for the panel to close; begun earlier, it would miss what is done in
    // there.
    await this.panels.payouts(this.balance()).closed;
    await this.transactions.refresh();
  }

  /**
   * Looking at a payment leads to no refresh, so its closing isn't waited for.
   */
  protected goDetails(payment: TransactionRecord): void {
    void this.panels.payment(payment);
  }
}
