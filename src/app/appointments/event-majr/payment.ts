import { computed, Signal, signal } from '@angular/core';
import type { AgendaEvent } from '../../records/agenda';
import type { DoctorProfileRecord } from '../../records/doctor-profile';

export interface Currency {
  id: 788 | 978;
  name: string;
  symbole: string;
}

const dinar: Currency = { id: 788, name: 'TND', symbole: 'TND' };
const euro: Currency = { id: 978, name: 'Euro', symbole: '€' };
export const currencies: readonly Currency[] = [dinar, euro];

export interface PaymentChoice {
  name: string;
  value: 'P' | 'F';
  /** Stands after the price. */
  devise?: string;
  prix: string;
}

/** What a patient pays for a teleconsultation: the doctor's fee in one currency, or another price that the doctor types in. */
export class Payment {
  readonly typePaid = signal<'P' | 'F'>('P');
  private readonly chosen = signal<Currency | null>(null);
  readonly selectedCurrency = computed(() => this.chosen() ?? (this.doctor()?.pays_doc === 'tn' ? dinar : euro));
  private readonly typed = signal<string | null>(null);
  /** Nothing as long as there is neither a fee in this currency nor a typed price. */
  readonly prix = computed(() => this.typed() ?? this.fee(this.selectedCurrency()));
  /** Both fees are set: the patient may pay in either currency. */
  readonly mayChooseCurrency = computed(() => currencies.every((currency) => this.fee(currency)));
  readonly type_payment = computed<PaymentChoice[]>(() => [
    { name: 'Payante', value: 'P', prix: this.prix(), devise: this.prix() && this.selectedCurrency().symbole },
    { name: 'Gratuite', value: 'F', prix: '0' },
  ]);

  constructor(private readonly doctor: Signal<DoctorProfileRecord | null>) {}

  /** A fee that was never set, or taken back, may also come as 0 or an empty text. */
  private fee(currency: Currency): string {
    const { price_telemed, price_telemed_euro } = this.doctor() ?? {};
    const fee = currency === euro ? price_telemed_euro : price_telemed;
    return Number(fee) ? String(fee) : '';
  }

  /** An existing appointment's own terms. */
  record({ payed, telemed, currency, teleprice, teleprice_euro }: AgendaEvent): void {
    this.typePaid.set(payed === 2 ? 'F' : 'P');
    const paidIn = telemed && currencies.find(({ id }) => String(id) === String(currency));
    if (!paidIn) return;
    this.chosen.set(paidIn);
    this.typed.set(String((paidIn === euro ? teleprice_euro : teleprice) ?? ''));
  }

  /** A typed price belongs to its currency: the fee takes its place. */
  setCurrency(id: unknown): void {
    const currency = currencies.find((one) => String(one.id) === String(id));
    if (!currency) return;
    this.chosen.set(currency);
    this.typed.set(null);
  }

  setPrice(price: number): void {
    this.typed.set(String(price));
  }

  /** What the server is told. */
  fields(): Record<string, string | number | undefined> {
    if (this.typePaid() === 'F') return { type_paiement: 'F' };
    const { id } = this.selectedCurrency();
    return { type_paiement: 'P', [id === 978 ? 'teleprice_euro' : 'teleprice']: this.prix() || undefined, telecurrency: id };
  }
}
