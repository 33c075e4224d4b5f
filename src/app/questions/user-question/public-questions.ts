import { inject, Service, signal } from '@angular/core';
import { Fields } from '../../core/form';
import { Requests } from '../../core/requests.service';
import { DeviceStore } from '../../device/store';
import type { AnsweredQuestion } from '../../records/question';
import type { RecordId } from '../../records/teleconsult';
import { PagedList } from '../../ui/lists/paged-list/paged-list';

/** The questions that doctors have answered in public: all, those of a category, or what a search finds. */
@Service({ autoProvided: false })
export class PublicQuestions {
  private readonly device = inject(DeviceStore);
  private readonly requests = inject(Requests);
  /** The speciality that was searched last: the list begins with its questions, until something else is asked for. */
  private speciality: RecordId | undefined;

  /** The category on show; -1 means all. */
  readonly idCategory = signal<RecordId>(-1);
  readonly keyword = signal('');
  readonly list = new PagedList<AnsweredQuestion>(async (page) => {
    const keyword = this.keyword();
    // What a search finds comes whole: there is no second page.
    if (keyword) return page ? [] : this.ask({ keyword });
    const first = page === 0 && this.speciality ? await this.ask({ speciality: this.speciality }) : [];
    const category = Number(this.idCategory()) === -1 ? undefined : this.idCategory();
    return [...first, ...(await this.ask({ page, category }))];
  });

  async begin(): Promise<void> {
    const speciality = await this.device.get('speciality');
    // A category was tapped, or a word typed, before the store has answered.
    if (this.list.query()) return;
    this.speciality = speciality?.id;
    await this.list.restart();
  }

  /** Ends a search, which looks through all categories. */
  async setCat(category: RecordId): Promise<void> {
    this.keyword.set('');
    this.idCategory.set(category);
    await this.anew();
  }

  async search(keyword: string): Promise<void> {
    this.keyword.set(keyword);
    await this.anew();
  }

  private async anew(): Promise<void> {
    this.speciality = undefined;
    await this.list.restart();
  }

  private async ask(fields: Fields): Promise<AnsweredQuestion[]> {
    return (await this.requests.list<AnsweredQuestion>('PatientQuestions/', { action: 'listpubQuestion', ...fields })).filter(
      ({ doctor }) => doctor,
    );
  }
}
