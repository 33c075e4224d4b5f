import { inject, Service } from '@angular/core';
import type { CountryRecord, DispoCountry } from '../records/country';
import { EndpointService } from './endpoint.service';

/** Reads the tables that ship with the app, each once. */
@Service()
export class DataFiles {
  private readonly endpoint = inject(EndpointService);
  private readonly files = new Map<string, Promise<unknown>>();

  /** The countries whose phone numbers the app checks. */
  getCountry(): Promise<DispoCountry[]> {
    return this.read('country_dispo');
  }

  /** Every country, with its dial code. */
  getAllCountry(): Promise<CountryRecord[]> {
    return this.read('country');
  }

  private read<T>(file: string): Promise<T> {
    let content = this.files.get(file);
    if (!content) {
      content = this.endpoint.getExt<T>(`assets/data/${file}.json`);
      content.catch(() => this.files.delete(file));
      this.files.set(file, content);
    }
    return content as Promise<T>;
  }
}
