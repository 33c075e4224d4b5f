import { inject, Service } from '@angular/core';
import { Account } from '../core/account.service';
import { EndpointService } from '../core/endpoint.service';
import { Fields, listOf, namesError, recordOf } from '../core/form';
import type { BalanceRecord, TransactionRecord, TransferRecord } from '../records/wallet';

/** What a doctor earns by teleconsultations, and how it reaches his bank. */
@Service()
export class Wallet {
  private readonly account = inject(Account);
  private readonly auth = inject(EndpointService);

  async balance(): Promise<BalanceRecord> {
    const fields = { action: 'sold' };
    const [balance] = await this.list<BalanceRecord>('virement/', fields);
    return balance ? { sold: Number(balance.sold), rs: balance.rs } : this.auth.refuse('virement/', fields);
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
  async request(amount: number): Promise<TransferRecord> {
    const fields = { action: 'requesttransfer', amount };
    const [created] = listOf<TransferRecord>(await this.ask('virement/', fields));
    return created?.id_virement ? created : this.auth.refuse('virement/', fields);
  }

  /** Has a payout's statement sent to the doctor's own address. */
  mailStatement({ id_virement }: TransferRecord): Promise<void> {
    return this.change('virement/', { action: 'sendByMail', id_virement });
  }

  sendSigned({ id_virement }: TransferRecord, upload: File): Promise<void> {
    return this.change('virement/', { action: 'uploadtransfer', id_virement, upload });
  }

  saveSettings(fields: Fields): Promise<void> {
    return this.account.save({ ...fields, is_telemed: '1' });
  }

  private ask(endpoint: string, fields: Fields): Promise<unknown> {
    return this.auth.sendPersonal(endpoint, { ...fields, id: this.auth.medecin()?.data.id_doctor });
  }

  /** The reply, or an entry of it, may only say that there is none. */
  private async list<T extends object>(endpoint: string, fields: Fields): Promise<T[]> {
    const reply = await this.ask(endpoint, fields);
    if (!Array.isArray(reply) && !('response' in (recordOf<object>(reply) ?? {}))) this.auth.refuse(endpoint, fields);
    return listOf<T>(reply).filter((entry) => !('response' in entry));
  }

  /** The server has no fixed word for "done": only an error, a refusal or nothing at all is none. */
  private async change(endpoint: string, fields: Fields): Promise<void> {
    const reply = await this.ask(endpoint, fields);
    const refused = recordOf<{ response?: unknown }>(reply)?.response === 'refused';
    if (reply === null || typeof reply !== 'object' || refused || namesError(reply)) this.auth.refuse(endpoint, fields);
  }
}
