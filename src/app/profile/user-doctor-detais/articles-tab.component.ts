import { Component, inject, input } from '@angular/core';
import type { MagazineCategoryRecord, PicturedArticle } from '../../records/article';
import { LanguageService } from '../../core/language.service';
import { Panels } from '../../core/panels.service';
import { ArticleCardComponent } from '../../magazine/article-card.component';

/** A doctor's articles in the magazine. */
@Component({
  selector: 'app-articles-tab',
  imports: [ArticleCardComponent],
  template: `
    @for (article of articles(); track article.id_mag) {
      <app-article-card [article]="article" [category]="getCatName(article.category)" (read)="goToArticle(article)" />
    }
  `,
  styles: `:host { display: contents }`,
})
export class ArticlesTabComponent {
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  readonly articles = input.required<readonly PicturedArticle[]>();
  readonly categories = input.required<readonly MagazineCategoryRecord[]>();

  protected getCatName(category: string): string {
    const found = this.categories().find(({ id }) => id === category);
    return this.language.local(found, 'title') || 'No cat';
  }

  protected goToArticle(article: PicturedArticle): void {
    void this.panels.article(article, this.getCatName(article.category));
  }
}
