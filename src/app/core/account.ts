import { inject } from '@angular/core';
import { filter } from 'rxjs';
import { Connectivity } from '../device/network';
import { type Fields, listOf, phoneText } from './form';
import { Latest } from './latest';
import { personal } from './personal';
import { RequestFailed } from './request-failed';
import { type Quiet, Requests } from './requests.service';
import { Session } from './session.service';

/** The own record of whoever is signed in, as far as patients' accounts and doctors' are alike. */
export abstract class Account<T extends { phone?: string | null }> {
  protected readonly auth = inject(Session);
  protected readonly requests = inject(Requests);
  private readonly newest = new Latest();
  /** The newest request, until it has ended. */
  private readonly asked = personal<Promise<T | null> | null>(() => null);

  /** The record as this phone knows it, for every screen. Null until it has come, and in a session of the other kind of account. */
  readonly medecinData = personal<T | null>(() => null);

  protected constructor(
    private readonly owner: 'id_patient' | 'id_doctor',
    protected readonly endpoint: 'patientInfo/' | 'doctorInfos/',
    private readonly asks: Fields = {},
  ) {
    // What could not be loaded without a network comes with it.
    inject(Connectivity)
      .changes.pipe(filter(Boolean))
      .subscribe(() => void this.known());
  }

  /** The id of the account, known before the record has come. */
  get id(): string | undefined {
    return this.auth.medecin()?.data[this.owner];
  }

  /** Gives the record, and asks for it when it hasn't come yet. */
  async known(): Promise<T | null> {
    return this.medecinData() ?? (await (this.asked() ?? this.load()));
  }

  /** Reads the record anew. Null when it didn't come; what was known stays. */
  async load(options?: Quiet): Promise<T | null> {
    if (!this.id) return null;
    const isNewest = this.newest.start();
    const asked = this.latest(options).then(
      (record) => {
        // The first one to come counts, even if a newer request has failed.
        if (isNewest() || !this.medecinData()) this.medecinData.set(record);
        return this.medecinData();
      },
      () => null,
    );
    this.asked.set(asked);
    const record = await asked;
    if (this.asked() === asked) this.asked.set(null);
    return record;
  }

  /** The record as the server has it now, to save over: others write it too. The screens keep what they show, since somebody may be typing. */
  async latest(options?: Quiet): Promise<T> {
    const fields = { ...this.asks, id: this.id };
    const [record] = listOf<T>([await this.requests.read(this.endpoint, fields, options)].flat());
    if (!record || 'response' in record) {
      if (options) throw new RequestFailed('The record did not come.');
      return this.requests.refuse(this.endpoint, fields);
    }
    return { ...record, phone: phoneText(record.phone) };
  }

  /** Changes the record as this phone knows it, for every screen that shows it. */
  edit(changes: Partial<T>): void {
    // An answer that is on its way is older.
    this.newest.drop();
    this.medecinData.update((record) => record && { ...record, ...changes });
  }
}
