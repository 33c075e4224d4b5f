/*
 * Loads the doctor's payments as soon as the page is built and adds them up in two separate
 * totals, one for euros and one for the rest. Both follow the rows of the same list, so they
 * change whenever it does. Choosing a payment opens its details in a panel.
 */
import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { walletOutline } from 'ionicons/icons';
import { dateAtTime } from '../../core/dates';
import { Panels } from '../../core/panels';
import type { TransactionRecord } from '../../records/wallet';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { MoneyRowComponent } from '../money-row.component';
import { inEuros, total } from '../transactions';
import { Wallet } from '../wallet.service';

/** What patients paid for the doctor's teleconsultations. */
@Component({
  selector: 'app-doctor-telemed-wallet',
  imports: [EmptyStateComponent, IonContent, MoneyRowComponent, PageHeaderComponent, PagedListComponent],
  templateUrl: './doctor-telemed-wallet.page.html',
  styleUrls: ['../../ui/bars/page-header/brand.css', './doctor-telemed-wallet.page.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedWalletPage {
  private readonly panels = inject(Panels);
  private readonly wallet = inject(Wallet);

  /**
   * A template reaches only members of its class, so the imported icon and functions are handed on
   * here.
   */
  protected readonly icons = { walletOutline };
  protected readonly inEuros = inEuros;
  protected readonly fullDate = dateAtTime;
  /**
   * The totals below count just the rows in this list; the endless page size asks for all payments
   * at once, where a smaller one would give sums of a part.
   */
  protected readonly transactions = new PagedList<TransactionRecord>(() => this.wallet.payments(), { pageSize: Infinity });
  /**
   * The two filters are exact opposites: each payment counts in one total and never in both, and
   * amounts in euros are not added to others.
   */
  protected readonly solde = computed(() => total(this.transactions.rows().filter((payment) => !inEuros(payment))));
  protected readonly euros = computed(() => total(this.transactions.rows().filter(inEuros)));

  constructor() {
    void this.transactions.restart();
  }

  protected goDetails(transaction: TransactionRecord): void {
    void this.panels.payment(transaction);
  }
}
