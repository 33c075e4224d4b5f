import type { RecordId } from './teleconsult';

/** A sum as the server sends it, in dinars unless a currency says otherwise. */
export type Amount = number | string;

/** A doctor's wish to have a part of his balance on his bank account. */
export interface TransferRecord {
  id_virement: RecordId;
  amount: Amount;
  /** "PENDING" until it is looked at, then "PROGRESS"; in the end "DONE" or "FAIL". */
  status: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  date_time: string;
  /** Where the signed statement is; empty until there is one. */
  upload: string;
  /** The statement to print and sign. */
  pdf: string;
  /** The certificate of the tax withheld, once it is paid. */
  rs: string;
  transfer_fees: Amount;
  amount_rs: Amount;
  /** Why it was refused. */
  reason?: string | null;
  transfer_datetime?: string | null;
}

/** What a doctor may ask for. */
export interface BalanceRecord {
  sold: number;
  /** Percent withheld for the tax office. */
  rs: Amount;
}

/** What a patient paid for a teleconsultation, as his doctor sees it. */
export interface TransactionRecord {
  num_transaction: RecordId;
  date_time_transaction: string;
  rdv: {
    price: Amount;
    /** 978 is euros, anything else dinars. */
    currency: RecordId;
    datetime: string;
  };
  patient: {
    name: string;
    location: string | null;
    phone: string | null;
    birthdate: string | null;
  };
}

/** What a patient paid for a teleconsultation, as he sees it himself. */
export interface PatientTransactionRecord extends Omit<TransactionRecord, 'patient'> {
  doctor: string;
  doctor_ar?: string;
  speciality?: string;
  speciality_ar?: string;
}
