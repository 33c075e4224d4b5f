import { computed, inject, Service } from '@angular/core';
import { filter } from 'rxjs';
import { Connectivity } from '../device/network';
import type { AccountRecord } from '../records/session';
import { dashDate, practiceTime } from './dates';
import { type Fields, listOf, phoneText, recordOf } from './form';
import { Requests } from './requests.service';
import { Session } from './session.service';

/** The signed-in person's own record, for a secretary her doctor's; every screen reads it from `medecinData`. */
@Service()
export class Account {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  /** For each request under way, what was changed since it went out. */
  private readonly newer = new Set<Partial<AccountRecord>>();
  /** The newest of them, as long as its session lasts. */
  private asked: { current: () => boolean; record: Promise<AccountRecord | null> } | null = null;

  /** The doctor offers teleconsultations: only the number 1 says so. */
  readonly offersVideo = computed(() => this.auth.medecinData()?.has_telemed === 1);

  constructor() {
    // What could not be loaded without a network comes with it.
    inject(Connectivity).changes.pipe(filter(Boolean)).subscribe(() => void this.known());
  }

  /** The record, asked for when it hasn't come yet. */
  async known(): Promise<AccountRecord | null> {
    return this.auth.medecinData() ?? (await (this.asked?.current() ? this.asked.record : this.load()));
  }

  /** Reads it anew. Null when it didn't come, or for somebody who has left; what was known stays. */
  async load(): Promise<AccountRecord | null> {
    if (!this.auth.medecin()) return null;
    const current = this.auth.thisSession();
    const asked = { current, record: this.refresh(current) };
    this.asked = asked;
    const record = await asked.record;
    if (this.asked === asked) this.asked = null;
    return record;
  }

  private async refresh(current: () => boolean): Promise<AccountRecord | null> {
    const changes: Partial<AccountRecord> = {};
    this.newer.add(changes);
    const record = await this.latest().catch(() => null);
    this.newer.delete(changes);
    if (!record || !current()) return null;
    const newest = { ...record, ...changes };
    this.auth.medecinData.set(newest);
    return newest;
  }

  /** As the server has it now, for a save over it: others write it too. The screens keep theirs, since somebody may be typing. */
  async latest(): Promise<AccountRecord> {
    const { id_doctor, id_patient } = this.auth.medecin()?.data ?? {};
    const [endpoint, fields] = id_doctor ? (['doctorInfos/', { id: id_doctor, action: 'view' }] as const) : (['patientInfo/', { id: id_patient }] as const);
    const reply = await this.requests.read(endpoint, fields);
    const record = id_doctor ? listOf<AccountRecord>(reply)[0] : recordOf<AccountRecord>(reply);
    if (!record || 'response' in record) return this.requests.refuse(endpoint, fields);
    return { ...record, phone: phoneText(record.phone) };
  }

  /** Saves changes of the doctor's record on the server, which keeps what isn't given. */
  async save(changes: Fields): Promise<void> {
    await this.requests.write('doctorInfos/', { action: 'edit', id: this.auth.medecin()?.data.id_doctor, ...changes });
  }

  /** An appointment that was made without an account becomes the signed-in patient's own. */
  async claim(idrdv: string): Promise<void> {
    await this.requests.write('patient/rdv/', { action: 'linkApp', id: this.auth.medecin()?.data.id_patient, idrdv, start: dashDate(practiceTime()) }, { quiet: true });
  }

  /** Changes the record as this phone knows it, for every screen that shows it. */
  edit(changes: Partial<AccountRecord>): void {
    for (const newer of this.newer) Object.assign(newer, changes);
    this.auth.medecinData.update((record) => record && { ...record, ...changes });
  }
}
