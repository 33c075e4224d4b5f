import { inject, Service } from '@angular/core';
import type { DoctorListRecord } from '../../records/doctor-search';
import type { PharmaceuticalRecord } from '../../records/pharmaceutical';
import type { PharmacyRecord } from '../../records/pharmacy';
import type { QuestionRecord } from '../../records/question';
import type { VideoItem, VideoRecord } from '../../records/video';
import { Fields, listOf, recordOf } from '../../core/form';
import { Medicines } from '../../medicines/medicines.service';
import { Requests } from '../../core/requests.service';
import { Videos } from '../../doctors/videos.service';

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
  private readonly medicines = inject(Medicines);
  private readonly requests = inject(Requests);
  private readonly videos = inject(Videos);

  /** Hands over the hits as they come; settles with the answer, for videos before their titles and pictures. */
  async find(from: Source, keyword: string, country: string, add: (hits: SearchHit[]) => void): Promise<void> {
    switch (from) {
      case 'doctor':
        return add(await this.doctors({ country, keyword }));
      case 'medicament': {
        const medicines = await this.medicines.find({ keyword, pays: country, page: '0' });
        return add(medicines.map((data) => ({ from, data })));
      }
      case 'pharmacie':
        return add(listOf<PharmacyRecord>(await this.requests.read('pharmacy/', { keyword })).map((data) => ({ from, data })));
      case 'video':
        for (const record of listOf<VideoRecord>(await this.requests.read('live/', { keyword }))) {
          void this.videos.item(record).then((data) => data && add([{ from, data }]));
        }
        return;
      case 'question': {
        const reply = await this.requests.read('PatientQuestions/', { action: 'listpubQuestion', page: '0', keyword });
        return add(listOf<QuestionRecord>(reply).map((data) => ({ from, data })));
      }
    }
  }

  /** Doctors by name (`country`, `keyword`) or by what they practise (`act`). */
  async doctors(fields: Fields): Promise<SearchHit[]> {
    const reply = recordOf<{ doctors?: unknown }>(await this.requests.read('doctors/', { view: 'doc', ...fields }));
    return listOf<DoctorListRecord>(reply?.doctors).map((data) => ({ from: 'doctor', data }));
  }
}
