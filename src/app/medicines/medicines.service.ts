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

  /** Medications by `id`, by `keyword`, or by `class` and `sclass`, which takes a sub-class's name or a laboratory's id. */
  find(fields: Fields): Promise<PharmaceuticalRecord[]> {
    return this.requests.list('pharmaceuticals/', { view: 'med', ...fields }, { under: 'medica' });
  }

  /** The classes of the user's country, and the sub-classes of all of them. */
  async classes(): Promise<MedicineClasses> {
    const fields = { view: 'sousclasse', pays: await this.countries.chosen() };
    const reply = await this.requests.read('pharmaceuticals/', fields);
    // An error doesn't say that there are no classes.
    if (namesError(reply)) this.requests.refuse('pharmaceuticals/', fields);
    const { classes, sousclasses } = recordOf<Record<keyof MedicineClasses, unknown>>(reply) ?? {};
    return { classes: listOf(classes), sousclasses: Array.isArray(sousclasses) ? (sousclasses as (SubClassEntry | string | null)[]) : [] };
  }
}
