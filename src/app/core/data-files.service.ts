import { inject, Service } from '@angular/core';
import { environment } from '../../environments/environment';
import type { CountryRecord, DispoCountry } from '../records/country';
import type { SpecialityItem } from '../records/doctor-search';
import type { SubClassTable } from '../records/pharmaceutical';
import { Requests } from './requests.service';

/** Reads the tables that ship with the app, each once; every caller has a copy of its own. */
@Service()
export class DataFiles {
  private readonly requests = inject(Requests);
  private readonly files = new Map<string, Promise<unknown>>();

  /** The countries whose phone numbers the app checks. */
  getCountry(): Promise<DispoCountry[]> {
    return this.read('country_dispo');
  }

  /** Every country, with its dial code. */
  async getAllCountry(): Promise<CountryRecord[]> {
    const countries = await this.read<CountryRecord[]>('country');
    // The flags lie on the media host.
    return countries.map((country) => ({ ...country, url: environment.webHost + country.url }));
  }

  /** The specialities that have a picture, in the order in which they are offered. */
  getSpecialities(): Promise<SpecialityItem[]> {
    return this.read('specialities');
  }

  /** A colour for each letter from "a" to "z", behind the initials of people without a picture. */
  getColor(): Promise<{ alphabet: string; color: string }[]> {
    return this.read('alphabet');
  }

  /** The sub-classes of each class of medications. */
  getSubClasses(): Promise<SubClassTable> {
    return this.read('Class-Sous-Class');
  }

  /** The prize wheel of a preview without a remote configuration. */
  getQUENNAProduct(): Promise<unknown> {
    return this.read('wheel_data');
  }

  private async read<T>(file: string): Promise<T> {
    let content = this.files.get(file);
    if (!content) {
      content = this.requests.getExt<T>(`assets/data/${file}.json`);
      content.catch(() => this.files.delete(file));
      this.files.set(file, content);
    }
    return structuredClone((await content) as T);
  }
}
