import { inject, Service } from '@angular/core';
import { DoctorAccount } from '../core/doctor-account.service';
import type { Fields } from '../core/form';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { BalanceRecord, PatientTransactionRecord, TransactionRecord, TransferRecord } from '../records/wallet';
import { inCourse, isOpen } from './payout-steps';

/** What patients pay for teleconsultations, and how it reaches their doctor's bank. */
@Service()
export class Wallet {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  /** A doctor who has earned nothing yet may have no balance. */
  async balance(): Promise<BalanceRecord> {
    const [balance] = await this.requests.list<Partial<BalanceRecord>>('virement/', { action: 'sold', id: this.doctorAccount.id });
    return { sold: Number(balance?.sold ?? 0), rs: balance?.rs ?? 0 };
  }

  /** The doctor's payouts, or only those that were paid. */
  transfers({ paid = false } = {}): Promise<TransferRecord[]> {
    return this.requests.list('virement/', { action: 'listtransfer', is_done: paid ? '1' : null, id: this.doctorAccount.id });
  }

  /** What patients paid for the doctor's teleconsultations. */
  payments(): Promise<TransactionRecord[]> {
    return this.requests.list('teleconsult/', { action: 'getTransactionDoctor', id: this.doctorAccount.id });
  }

  /** What the signed-in patient has paid, the newest first; nothing for anybody else. */
  async ownPayments(): Promise<PatientTransactionRecord[]> {
    const id_patient = this.auth.isAuthenticatedPatient();
    return id_patient
      ? (await this.requests.list<PatientTransactionRecord>('teleconsult/', { action: 'getTransactionPatient', id_patient })).reverse()
      : [];
  }

  /** The payout that isn't paid yet, if the server tells: another phone may have asked for it. */
  async inCourse(): Promise<TransferRecord | null> {
    return inCourse((await this.stored()) ?? []);
  }

  /** Asks for a payout when none is in course, and gives it. */
  request(amount: number): Promise<TransferRecord> {
    const same = async () => {
      const payouts = (await this.stored())?.filter((payout) => isOpen(payout) && Number(payout.amount) === amount);
      return payouts?.map((payout) => ({ ...payout, id: payout.id_virement })) ?? null;
    };
    return this.requests.once('virement/', { action: 'requesttransfer', amount, id: this.doctorAccount.id }, same, { before: new Set() });
  }

  private stored(): Promise<TransferRecord[] | null> {
    return this.requests.list('virement/', { action: 'listtransfer', id: this.doctorAccount.id }, { quiet: true });
  }

  /** Has a payout's statement sent to the doctor's own address. */
  async mailStatement({ id_virement }: TransferRecord): Promise<void> {
    await this.requests.write('virement/', { action: 'sendByMail', id_virement, id: this.doctorAccount.id });
  }

  async sendSigned({ id_virement }: TransferRecord, upload: File): Promise<void> {
    await this.requests.write('virement/', { action: 'uploadtransfer', id_virement, upload, id: this.doctorAccount.id });
  }

  saveSettings(fields: Fields): Promise<void> {
    return this.doctorAccount.save({ ...fields, is_telemed: '1' });
  }
}
