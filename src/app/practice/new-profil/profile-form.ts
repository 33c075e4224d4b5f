import { phoneText } from '../../core/form';
import type { DoctorProfileRecord } from '../../records/doctor-profile';
import { BankAccount, openAccount } from '../../wallet/bank-account';
import { positive } from '../../wallet/fee-field.component';

type Id = string | number;

/** What a doctor tells of himself and of his practice, as the editor's fields hold it. */
export interface ProfileForm {
  firstName: string;
  lastName: string;
  firstName_ar: string;
  lastName_ar: string;
  adresse: string;
  adresse_ar: string;
  /** The governorate, and its delegation: null after another governorate was chosen, until its own is. */
  place: { gouv: Id; delegation: Id | null };
  tel: string;
  tel1: string;
  mobile: string;
  mobile1: string;
  diplome: string;
  diplome_ar: string;
  cnam: boolean;
  method: readonly string[];
  duration: Id | null;
  homevisit: boolean;
  sharedispo: boolean;
  autoConfirmApp: boolean;
  noAppTime: boolean;
  /** What a teleconsultation costs in dinars and in euros, as it is typed, and where it is paid to. */
  price: string;
  priceEur: string;
  bank: BankAccount;
}

/** Two numbers of one field: "71 234 567 / null" holds one. */
function splitNumbers(pair: string | null | undefined): [string, string] {
  const [first = '', second = ''] = (phoneText(pair) ?? '').replace(/\s/g, '').split('/');
  return [first, second === 'null' ? '' : second];
}

const isOn = (value: unknown): boolean => String(value) === '1';

export function readProfile(record: DoctorProfileRecord): ProfileForm {
  const { location } = record;
  const [tel, tel1] = splitNumbers(record.phone);
  const [mobile, mobile1] = splitNumbers(record.mobile);
  return {
    firstName: record.firstname ?? '',
    lastName: record.lastname ?? '',
    firstName_ar: record.firstname_ar ?? '',
    lastName_ar: record.lastname_ar ?? '',
    adresse: location?.address ?? '',
    adresse_ar: location?.address_ar ?? '',
    place: { gouv: location?.state?.id_location ?? 0, delegation: location?.city?.id_location ?? '' },
    tel,
    tel1,
    mobile,
    mobile1,
    diplome: record.diploma ?? '',
    diplome_ar: record.diploma_ar ?? '',
    cnam: record.cnam === 1,
    method: [
      ...new Set(
        (record.method ?? '')
          .split(',')
          .map((code) => code.trim())
          .filter(Boolean),
      ),
    ],
    duration: record.duration ?? null,
    homevisit: isOn(record.homevisit),
    sharedispo: isOn(record.share_availability),
    autoConfirmApp: isOn(record.auto_confirm_app),
    noAppTime: isOn(record.no_app_time),
    price: String(record.price_telemed ?? ''),
    priceEur: String(record.price_telemed_euro ?? ''),
    bank: openAccount(record.rib),
  };
}

/** The profile as it is saved, in one text. */
export function writeProfile(type: string | undefined, form: ProfileForm): string {
  const { firstName, lastName, firstName_ar, lastName_ar } = form;
  return JSON.stringify({
    type,
    firstName,
    lastName,
    firstName_ar,
    lastName_ar,
    address: form.adresse,
    address_ar: form.adresse_ar,
    i_delegation: form.place.delegation || undefined,
    i_gouvernorat: form.place.gouv || undefined,
    phone: `${form.tel} / ${form.tel1}`,
    mobile: `${form.mobile} / ${form.mobile1}`,
    diploma: form.diplome,
    diploma_ar: form.diplome_ar,
    cnam: form.cnam ? 1 : 0,
    method: form.method.join(','),
    duration: form.duration,
  });
}

/** The practice's switches. One that is off is sent as the word "null": a field left out would leave it on. */
export function writeSwitches(form: ProfileForm) {
  const word = (on: boolean) => (on ? '1' : 'null');
  return {
    homevisit: word(form.homevisit),
    share_availability: word(form.sharedispo),
    auto_confirm_app: word(form.autoConfirmApp),
    no_app_time: word(form.noAppTime),
  };
}

/** In Tunisia both fees are needed, elsewhere the one in euros. */
export function priced({ price, priceEur }: ProfileForm, country: string): boolean {
  return positive(priceEur) > 0 && (country !== 'tn' || positive(price) > 0);
}

/** What the record then holds of the fees and the account. */
export function readFees({ price, priceEur, bank }: ProfileForm, { duration, duration_telemed }: DoctorProfileRecord) {
  return {
    price_telemed: positive(price) || null,
    price_telemed_euro: positive(priceEur),
    duration_telemed: duration_telemed || duration,
    rib: bank.iban,
  };
}
