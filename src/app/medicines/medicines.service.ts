import { inject, Service } from '@angular/core';
import { CountryService } from '../core/country.service';
import { namesError } from '../core/done';
import { Fields, listOf, recordOf } from '../core/form';
import { Requests } from '../core/requests.service';
import type { MedicineClasses, PharmaceuticalRecord, SubClassEntry } from '../records/pharmaceutical';

/** The catalogue of medications. */
@Service()
export class Medicines {
  private readonly countries = inject(CountryService);
  private readonly requests = inject(Requests);

  /** By `id`, by `keyword`, or by `class` and `sclass`, which takes a sub-class's name or a laboratory's id. */
  async find(fields: Fields): Promise<PharmaceuticalRecord[]> {
    return listOf<PharmaceuticalRecord>((await this.read({ view: 'med', ...fields }))?.['medica']);
  }

  /** The classes of the user's country, and the sub-classes of all of them. */
  async classes(): Promise<MedicineClasses> {
    const { classes, sousclasses } = (await this.read({ view: 'sousclasse', pays: await this.countries.chosen() })) ?? {};
    return { classes: listOf(classes), sousclasses: Array.isArray(sousclasses) ? (sousclasses as (SubClassEntry | string | null)[]) : [] };
  }

  /** An answer that names an error doesn't say that there is none. */
  private async read(fields: Fields): Promise<Record<string, unknown> | null> {
    const reply = await this.requests.read('pharmaceuticals/', fields);
    return namesError(reply) ? this.requests.refuse('pharmaceuticals/', fields) : recordOf(reply);
  }
}
