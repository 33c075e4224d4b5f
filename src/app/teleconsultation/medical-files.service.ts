import { inject, Service } from '@angular/core';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import type { RecordId } from '../records/teleconsult';
import type { ChosenFiles } from './chosen-files/chosen-files';
import type { Field } from './medical-file';

/** What the signed-in patient tells his doctor before a teleconsultation. */
@Service()
export class MedicalFiles {
  private readonly auth = inject(Session);
  private readonly requests = inject(Requests);

  /** Saves the texts, which replace the former ones, and adds the files; gives the names under which these are kept. */
  async save(id_teleconsult: RecordId, texts: Record<Field, string>, files: ChosenFiles): Promise<string[]> {
    const names = await files.upload();
    await this.requests.write('teleconsult/', { action: 'edit', id_patient: this.auth.medecin()?.data.id_patient, id_teleconsult, ...texts, files: JSON.stringify(names) });
    return names;
  }
}
