import { inject, Service } from '@angular/core';
import { Account } from '../core/account.service';
import { Fields, listOf, recordOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { BalanceRecord, TransactionRecord, TransferRecord } from '../records/wallet';
import { isOpen } from './payout-steps';

/** What a doctor earns by teleconsultations, and how it reaches his bank. */
@Service()
export class Wallet {
  private readonly account = inject(Account);
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  async balance(): Promise<BalanceRecord> {
    const fields = { action: 'sold' };
    const [balance] = await this.list<BalanceRecord>('virement/', fields);
    return balance ? { sold: Number(balance.sold), rs: balance.rs } : this.requests.refuse('virement/', fields);
  }

  /** His payouts, or only those that were paid. */
  transfers({ paid = false } = {}): Promise<TransferRecord[]> {
    return this.list('virement/', { action: 'listtransfer', is_done: paid ? '1' : null });
  }

  /** What patients paid for his teleconsultations. */
  payments(): Promise<TransactionRecord[]> {
    return this.list('teleconsult/', { action: 'getTransactionDoctor' });
  }

  /** Asks for a payout, and gives it. */
  request(amount: number): Promise<TransferRecord> {
    return this.requests.once('virement/', { action: 'requesttransfer', amount, id: this.doctor }, async () => (await this.transfers()).find(isOpen));
  }

  /** Has a payout's statement sent to the doctor's own address. */
  async mailStatement({ id_virement }: TransferRecord): Promise<void> {
    await this.requests.write('virement/', { action: 'sendByMail', id_virement, id: this.doctor });
  }

  async sendSigned({ id_virement }: TransferRecord, upload: File): Promise<void> {
    await this.requests.write('virement/', { action: 'uploadtransfer', id_virement, upload, id: this.doctor });
  }

  saveSettings(fields: Fields): Promise<void> {
    return this.account.save({ ...fields, is_telemed: '1' });
  }

  private get doctor(): string | undefined {
    return this.auth.medecin()?.data.id_doctor;
  }

  /** The reply, or an entry of it, may only say that there is none. */
  private async list<T extends object>(endpoint: string, fields: Fields): Promise<T[]> {
    const reply = await this.requests.read(endpoint, { ...fields, id: this.doctor });
    if (!Array.isArray(reply) && !('response' in (recordOf<object>(reply) ?? {}))) this.requests.refuse(endpoint, fields);
    return listOf<T>(reply).filter((entry) => !('response' in entry));
  }
}
