import { inject, Service } from '@angular/core';
import { CountryService } from '../core/country.service';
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
    const reply = recordOf<{ medica?: unknown }>(await this.requests.read('pharmaceuticals/', { view: 'med', ...fields }));
    return listOf<PharmaceuticalRecord>(reply?.medica);
  }

  /** The classes of the user's country, and the sub-classes of all of them. */
  async classes(): Promise<MedicineClasses> {
    const reply = recordOf<Record<keyof MedicineClasses, unknown>>(
      await this.requests.read('pharmaceuticals/', { view: 'sousclasse', pays: await this.countries.chosen() }),
    );
    return {
      classes: listOf(reply?.classes),
      sousclasses: Array.isArray(reply?.sousclasses) ? (reply.sousclasses as (SubClassEntry | string | null)[]) : [],
    };
  }
}
