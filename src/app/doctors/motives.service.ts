import { inject, Service } from '@angular/core';
import { EndpointService } from '../core/endpoint.service';
import { listOf } from '../core/form';
import type { MotifRecord } from '../records/motif';
import type { RecordId } from '../records/teleconsult';

/** The reasons for a consultation. */
@Service()
export class Motives {
  private readonly auth = inject(EndpointService);

  /** All of a speciality, checked where the doctor accepts them. Rejects without his own choice: all would seem to be switched off. */
  async of(doctor: RecordId | undefined, speciality: RecordId | undefined): Promise<MotifRecord[]> {
    const motives = listOf<MotifRecord>(await this.auth.send('getmotifs/', { id_spe: speciality }));
    const accepted = listOf<{ i_motif: unknown }>(await this.auth.send('motifConfig/', { action: 'get', i_doctor: doctor })).map(({ i_motif }) => i_motif);
    return motives.map((motive) => ({ ...motive, checked: accepted.includes(motive.id_motif) }));
  }
}
