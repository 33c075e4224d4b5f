import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { Requests } from '../core/requests.service';
import type { MotifRecord } from '../records/motif';
import type { RecordId } from '../records/teleconsult';

/** The reasons for a consultation. */
@Service()
export class Motives {
  private readonly requests = inject(Requests);

  /** All of a speciality, checked where the doctor accepts them. Rejects without his own choice: all would seem to be switched off. */
  async of(doctor: RecordId | undefined, speciality: RecordId | undefined): Promise<MotifRecord[]> {
    const motives = listOf<MotifRecord>(await this.requests.read('getmotifs/', { id_spe: speciality }));
    const accepted = listOf<{ i_motif: unknown }>(await this.requests.read('motifConfig/', { action: 'get', i_doctor: doctor })).map(({ i_motif }) => i_motif);
    return motives.map((motive) => ({ ...motive, checked: accepted.includes(motive.id_motif) }));
  }
}
