import { computed, Service } from '@angular/core';
import type { DoctorProfileRecord } from '../records/doctor-profile';
import { Account } from './account';
import type { Fields } from './form';

/** The signed-in doctor's account; a secretary works with that of her doctor. */
@Service()
export class DoctorAccount extends Account<DoctorProfileRecord> {
  /** He offers teleconsultations: only the number 1 says so. */
  readonly offersVideo = computed(() => this.medecinData()?.has_telemed === 1);

  constructor() {
    super('id_doctor', 'doctorInfos/', { action: 'view' });
  }

  /** Saves changes on the server, which keeps what isn't given. */
  async save(changes: Fields): Promise<void> {
    await this.requests.write(this.endpoint, { action: 'edit', id: this.id, ...changes });
  }
}
