import { inject, Service, signal } from '@angular/core';
import { listOf } from '../core/form';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { PatientRecord } from '../records/agenda';

/** The patients of the signed-in doctor, or of the secretary's. */
@Service()
export class PracticePatients {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);
  private readonly all = signal<PatientRecord[] | undefined>(undefined);

  /** All who have a name; undefined before the first answer. */
  readonly patients = this.all.asReadonly();

  constructor() {
    this.auth.ending.subscribe(() => this.all.set(undefined));
  }

  /** Reads the list again; the one that is there stays if that fails. */
  async getAllPatient(): Promise<void> {
    const current = this.auth.thisSession();
    const patients = await this.search().catch(() => null);
    if (patients && current()) this.all.set(patients.filter(({ name }) => name != null));
  }

  /** Those whom the server finds for a part of a name or of a phone number. Rejects when the request failed. */
  async search(keyword?: string): Promise<PatientRecord[]> {
    return listOf<PatientRecord>(await this.requests.read('patients/', { id: this.auth.medecin()?.data.id_doctor, keyword }));
  }
}
