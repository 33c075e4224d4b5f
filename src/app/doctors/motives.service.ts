import { inject, Service } from '@angular/core';
import { Requests } from '../core/requests.service';
import type { MotifRecord } from '../records/motif';
import type { RecordId } from '../records/teleconsult';

/** The reasons for a consultation. */
@Service()
export class Motives {
  private readonly requests = inject(Requests);
  private readonly heard = new Map<RecordId | undefined, Promise<boolean>>();

  /** All motives of a speciality, checked where the doctor accepts them. Rejects when the doctor's choice didn't come: all would seem to be switched off. */
  async of(doctor: RecordId | undefined, speciality: RecordId | undefined): Promise<MotifRecord[]> {
    const motives = await this.requests.list<MotifRecord>('getmotifs/', { id_spe: speciality });
    const accepted = (await this.accepted(doctor)).map(({ i_motif }) => i_motif);
    return motives.map((motive) => ({ ...motive, checked: accepted.includes(motive.id_motif) }));
  }

  /** Asks anew whether the doctor accepts motives: a patient who looks at the free times soon fills in the form. */
  ask(doctor: RecordId | undefined): Promise<boolean> {
    const answer = this.accepted(doctor).then(
      (all) => all.length > 0,
      () => {
        this.heard.delete(doctor);
        return false;
      },
    );
    this.heard.set(doctor, answer);
    return answer;
  }

  /** Whether the doctor accepts motives, as it was heard last. */
  any(doctor: RecordId | undefined): Promise<boolean> {
    return this.heard.get(doctor) ?? this.ask(doctor);
  }

  private accepted(doctor: RecordId | undefined): Promise<{ i_motif: unknown }[]> {
    return this.requests.list('motifConfig/', { action: 'get', i_doctor: doctor });
  }
}
