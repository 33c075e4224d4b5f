/*
 * Draws a card for each article it is given and opens a tapped one in a panel, naming the category
 * in the same way for both.
 */
import { Component, inject, input } from '@angular/core';
import type { PicturedArticle } from '../../records/article';
import { MagazineCategories } from '../../core/magazine-categories.service';
import { Panels } from '../../core/panels.service';
import { ArticleCardComponent } from '../../magazine/article-card.component';

/** A doctor's articles in the magazine. */
@Component({
  selector: 'app-articles-tab',
  imports: [ArticleCardComponent],
  template: `
    @for (article of articles(); track article.id_mag) {
      <app-article-card [article]="article" [category]="getCatName(article)" (read)="goToArticle(article)" />
    }
  `,
  styles: `:host { display: contents }`,
})
export class ArticlesTabComponent {
  private readonly categories = inject(MagazineCategories);
  private readonly panels = inject(Panels);
  readonly articles = input.required<readonly PicturedArticle[]>();

  protected getCatName({ category, lang }: PicturedArticle): string {
    // The flag follows the language of the article, not that of the app, so an Arabic article asks
    // for the Arabic name even in a French app.
    return this.categories.nameOf(category, lang === 'ar');
  }

  protected goToArticle(article: PicturedArticle): void {
    void this.panels.article(article, this.getCatName(article));
  }
}
