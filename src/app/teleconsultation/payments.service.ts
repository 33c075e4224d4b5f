import { inject, Service } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { environment } from '../../environments/environment';
import { FirstScreen } from '../core/first-screen.service';
import { listOf, readJson } from '../core/form';
import { Loading } from '../core/loading.service';
import { PopUps } from '../core/pop-ups.service';
import { type Quiet, Requests } from '../core/requests.service';
import { PageBrowser } from '../device/page-browser';
import { DeviceStore } from '../device/store';
import type { TeleconsultRecord } from '../records/teleconsult';
import type { Currency } from './summary';

type Paid = Pick<TeleconsultRecord, 'id' | 'id_doctor'>;

/** Pays teleconsultations on the platform's payment pages. */
@Service()
export class TeleconsultPayments {
  private readonly pages = inject(PageBrowser);
  private readonly device = inject(DeviceStore);
  private readonly firstScreen = inject(FirstScreen);
  private readonly loading = inject(Loading);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);

  /** Takes the patient through a payment and tells him how it went. True once the server says that it is paid. */
  async pay(rdv: Paid, currency: Currency): Promise<boolean> {
    const query = new URLSearchParams({ id_teleconsult: String(rdv.id), currency });
    // Nobody pays twice because an answer got lost. A server may know nothing before the first payment: that keeps nobody from it.
    const before = await this.loading.during(() => this.isPaid(rdv, { quiet: true }));
    const returned =
      !before
      && (await this.visit(`${environment.webHost}/payments/index.php?${query}`, (address) =>
        address.startsWith(environment.paymentReturn),
      ));
    // A patient who closes the page himself may have paid before: the server knows, and the patient isn't told what he knows.
    const paid = before || (await (returned ? this.loading.during(() => this.isPaidSoon(rdv)) : this.isPaid(rdv, { quiet: true })));
    if (paid) {
      await this.keep(rdv);
      // A message may have led to the agenda meanwhile, which must not ask for the same payment again.
      this.firstScreen.shownAgain.next('/user-agenda');
    }
    if (paid || returned)
      void this.popUps.toast(paid ? 'Virement effectué avec succès' : "Le virement n'a pas abouti, veuillez réessayez.");
    return paid;
  }

  /** Shows a payment page until it leads back; the address that it reached, or null when the person closed it before. */
  async visit(address: string, isReturn: (address: string) => boolean): Promise<string | null> {
    const page = this.pages.open(address, { title: 'Paiement', fresh: true, bars: false });
    const reached = await firstValueFrom(page.loads.pipe(filter(isReturn)), { defaultValue: null });
    page.close();
    return reached;
  }

  /** The server hears from the bank a moment after the page. */
  async isPaidSoon(rdv: Paid): Promise<boolean> {
    await new Promise((resolve) => setTimeout(resolve, 3000));
    return this.isPaid(rdv);
  }

  private async isPaid({ id, id_doctor }: Paid, options?: Quiet): Promise<boolean> {
    const reply = await this.requests.read('teleconsult/', { action: 'checkPaid', id: id_doctor, id_teleconsult: id }, options);
    return listOf<{ response?: unknown }>(reply)[0]?.response === 'paid';
  }

  /** The waiting room is entered with the stored record. */
  private async keep({ id }: Paid): Promise<void> {
    const session = await this.device.get('User_telemed');
    const record = readJson<TeleconsultRecord>(session?.data);
    if (session && String(record?.id) === String(id))
      await this.device.set('User_telemed', { ...session, data: JSON.stringify({ ...record, payed: 1 }) });
  }
}
