/*
 * Puts one question to the backend that fits the chosen source and brings each answer into the
 * same shape, a list of `SearchHit`. The `from` tag travels with each record, so that code further
 * on can tell the record types apart. `find` covers a typed text for all sources, while `acts` and
 * `doctors` also serve the search by what a doctor practises. Nothing is caught or kept here: a
 * failed request rejects towards the caller.
 */
import { inject, Service } from '@angular/core';
import { CountryService } from '../../core/country.service';
import type { Fields } from '../../core/form';
import { Requests } from '../../core/requests.service';
import { Videos } from '../../doctors/videos.service';
import { Medicines } from '../../medicines/medicines.service';
import type { ActRecord, DoctorListRecord } from '../../records/doctor-search';
import type { PharmaceuticalRecord } from '../../records/pharmaceutical';
import type { PharmacyRecord } from '../../records/pharmacy';
import type { QuestionRecord } from '../../records/question';
import type { VideoItem } from '../../records/video';

export type Source = 'doctor' | 'medicament' | 'pharmacie' | 'video' | 'question';

/** An entry of the result list: the record, and where it comes from. */
export type SearchHit =
  | { from: 'doctor'; data: DoctorListRecord }
  | { from: 'medicament'; data: PharmaceuticalRecord }
  | { from: 'pharmacie'; data: PharmacyRecord }
  | { from: 'video'; data: VideoItem }
  | { from: 'question'; data: QuestionRecord };

/** Sources that also answer an empty text. */
export const answersEmptyText = (from: Source): boolean => from === 'doctor' || from === 'pharmacie';

/** Asks each source in its own way. */
@Service()
export class SearchSources {
  private readonly countries = inject(CountryService);
  private readonly medicines = inject(Medicines);
  private readonly requests = inject(Requests);
  private readonly videoService = inject(Videos);

  /**
   * Inside each case `from` is narrowed to one literal, which is what lets `{ from, data }` fit
   * its member of the union.
   */
  async find(from: Source, keyword: string): Promise<SearchHit[]> {
    switch (from) {
      case 'doctor':
        return this.doctors({ country: await this.countries.chosen(), keyword });
      case 'medicament':
        return (await this.medicines.find({ keyword, pays: await this.countries.chosen(), page: '0' })).map((data) => ({ from, data }));
      case 'pharmacie':
        return (await this.requests.list<PharmacyRecord>('pharmacy/', { keyword })).map((data) => ({ from, data }));
      case 'video':
        // The video service may give an empty entry for an item; `flatMap` leaves it out, so no
        // hit is without data.
        return (await this.videoService.items(await this.requests.list('live/', { keyword }))).flatMap((data) =>
          data ? [{ from, data }] : [],
        );
      case 'question':
        return (await this.requests.list<QuestionRecord>('PatientQuestions/', { action: 'listpubQuestion', page: '0', keyword })).map(
          (data) => ({ from, data }),
        );
    }
  }

  /** What the doctors of a speciality practise. */
  acts(speciality: string): Promise<ActRecord[]> {
    return this.requests.list('doctors/', { view: 'acts', speciality }, { under: 'acts' });
  }

  /** Doctors by name (`country`, `keyword`) or by what they practise (`act`). */
  async doctors(fields: Fields): Promise<SearchHit[]> {
    // The caller's fields are spread last, so a `view` among them would replace 'doc'.
    const found = await this.requests.list<DoctorListRecord>('doctors/', { view: 'doc', ...fields }, { under: 'doctors' });
    return found.map((data) => ({ from: 'doctor', data }));
  }
}
