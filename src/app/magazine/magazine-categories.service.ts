import { inject, Service, signal } from '@angular/core';
import { Requests } from '../core/requests.service';
import type { ArticleRecord, MagazineCategoryRecord } from '../records/article';

/** The categories of the health magazine, for every screen that names an article's. */
@Service()
export class MagazineCategories {
  private readonly requests = inject(Requests);
  readonly all = signal<readonly MagazineCategoryRecord[]>([]);

  /** Reads the categories anew; after a failure those known before stay. */
  async load(): Promise<void> {
    const found = await this.requests.list<MagazineCategoryRecord>('magazine/', { action: 'category' }).catch(() => null);
    if (found) this.all.set(found);
  }

  /** The name of an article's category, in its language. A category that isn't known, or not yet, has the `other` name: the reader shows none for "No cat". */
  nameOf({ category, lang }: Pick<ArticleRecord, 'category' | 'lang'>, other = 'No cat'): string {
    const found = this.all().find(({ id }) => id === category);
    return (lang === 'ar' ? found?.title_ar : found?.title) || other;
  }
}
