import { clockTime, slashDate } from '../core/dates';
import type { LanguageService } from '../core/language.service';
import { isFee, payedOf } from '../doctors/fees';
import type { TeleconsultListItem, TeleconsultRecord } from '../records/teleconsult';

/** What the card and the payment show of a teleconsultation. `local` gives the names in the current language. */
export function summaryOf(record: TeleconsultRecord, local: LanguageService['local']): TeleconsultListItem {
  return {
    id: record.id,
    id_doctor: record.id_doctor,
    dr: local(record, 'doctor'),
    specialite: local(record, 'speciality'),
    image: record.image,
    date: slashDate(record.datetime),
    time: clockTime(record.datetime),
    type_paiement: record.type_paiement,
    payed: payedOf(record.payed, record.price_telemed, record.price_telemed_euro),
    currency: record.currency,
    prix: record.price_telemed,
    prix_euro: record.price_telemed_euro,
  };
}

/** The currencies by their numbers, as the payment page wants them. */
export type Currency = '788' | '978';

type Fees = Pick<TeleconsultListItem, 'currency' | 'prix' | 'prix_euro'>;

/** What can be paid: euros alone where there is no fee in dinars. */
export function paidIn({ prix, prix_euro }: Fees): Currency {
  return !isFee(prix) && isFee(prix_euro) ? '978' : '788';
}

/** The fee in the teleconsultation's own currency. */
export function feeOf(rdv: Fees): { amount: string | number; currency: Currency } | null {
  const currency = String(rdv.currency) === '978' ? '978' : paidIn(rdv);
  const amount = currency === '978' ? rdv.prix_euro : rdv.prix;
  return isFee(amount) ? { amount, currency } : null;
}
