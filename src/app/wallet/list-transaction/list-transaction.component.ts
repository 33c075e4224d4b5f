/*
 * Lists the payouts with the newest on top and opens the wizard for a new or an existing one. One
 * load fetches the payouts and the balance together, and what the page permits is derived from
 * both. After the wizard closes, the loaded state counts as outdated until the next answer is in,
 * so that no second payout can be begun on old data.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { add } from 'ionicons/icons';
import { clockTime, dateAtTime, monthDate } from '../../core/dates';
import { PopUps } from '../../core/pop-ups.service';
import { titleCase } from '../../core/title-case';
import type { Amount, TransferRecord } from '../../records/wallet';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { MoneyRowComponent } from '../money-row.component';
import { PayoutStateComponent } from '../payout-state.component';
import { inCourse, newestFirst } from '../payout-steps';
import { Wallet } from '../wallet.service';

/**
 * Keyed by the status as the record spells it. The two open states look alike, and a status that
 * isn't listed gives undefined.
 */
const status: Readonly<Record<string, { text: string; look: string }>> = {
  FAIL: { text: '❌ Refusé', look: 'refused' },
  DONE: { text: '✔ Valide', look: 'valid' },
  PROGRESS: { text: '⌛ En cours', look: 'open' },
  PENDING: { text: '⌛ En cours', look: 'open' },
};

/** The doctor's payouts, the newest first, and the way to the next one. */
@Component({
  selector: 'app-list-transaction',
  imports: [
    IonContent,
    IonFooter,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    MoneyRowComponent,
    PagedListComponent,
    PageHeaderComponent,
    PayoutStateComponent,
  ],
  templateUrl: './list-transaction.component.html',
  styleUrl: './list-transaction.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class ListTransactionComponent {
  private readonly popUps = inject(PopUps);
  private readonly wallet = inject(Wallet);

  /** The balance and the percentage withheld, as far as the opener knows them. */
  readonly solde = input(0);
  /**
   * A percentage, to be withheld from a payout. It isn't a sum.
   */
  readonly rs = input<Amount>(0);

  protected readonly icons = { add };
  protected readonly status = status;
  /**
   * Begins with what the opener passed and is overwritten by the loader's answer; a change of
   * either input sets it back to the inputs.
   */
  protected readonly balance = linkedSignal(() => ({ sold: this.solde(), rs: this.rs() }));
  /**
   * The loader names known, which is declared further down. That works because loading begins in
   * the constructor, after the fields have been set.
   */
  protected readonly list = new PagedList<TransferRecord>(
    async (_page, current) => {
      // If either call fails, neither the balance nor known is written, so a balance never stands
      // beside payouts that didn't arrive.
      const [payouts, balance] = await Promise.all([this.wallet.transfers(), this.wallet.balance()]);
      // A load that is no longer the current one must not overwrite the balance of a later one or
      // declare the payouts known.
      if (current()) {
        this.balance.set(balance);
        this.known.set(true);
      }
      return newestFirst(payouts);
    },
    { pageSize: Infinity },
  );
  /** The payouts are as the last answer told: nothing has happened since that may have changed them. */
  private readonly known = signal(false);
  /**
   * Counts a refused payout too: it has to be settled before another can be asked for.
   */
  protected readonly has_request = computed(() => inCourse(this.list.rows()));
  /**
   * Needs an answer since the last wizard, a list that didn't fail, and no payout in course. While
   * one of these is lacking, no new payout is offered.
   */
  protected readonly canAsk = computed(() => this.known() && this.list.state() !== 'failed' && !this.has_request());

  constructor() {
    void this.list.restart();
  }

  /**
   * With null the wizard begins a new payout; with a record it goes on with that one.
   */
  protected async requestTrans(trans: TransferRecord | null): Promise<void> {
    const { sold: solde, rs } = this.balance();
    const wizard = () => import('../transaction-request/transaction-request.component').then((m) => m.TransactionRequestComponent);
    await this.popUps.modal(wizard, { solde, rs, trans }).closed;
    // Set before the refresh, so that canAsk is false while the new answer is awaited and stays so
    // if none comes.
    this.known.set(false);
    await this.list.refresh();
  }

  /**
   * The refresher is told to finish after the list has been loaded, so its sign stays as long as
   * the loading lasts.
   */
  protected async doRefresh(refresher: IonRefresher): Promise<void> {
    await this.list.refresh();
    await refresher.complete();
  }

  /**
   * Gives the same date in three forms: 0 for the day as a heading, 1 for the time, 2 for both
   * together.
   */
  protected format(date: string, index: 0 | 1 | 2): string {
    return index === 0 ? titleCase(monthDate(date)) : index === 1 ? clockTime(date) : dateAtTime(date);
  }
}
