/*
 * Draws one article as a button and leaves the rest to its host, which must pass the category's
 * name in and open the article when `read` fires.
 */
import { Component, input, output } from '@angular/core';
import type { PicturedArticle } from '../records/article';
import { FallbackPictureDirective } from '../ui/pictures/fallback-picture.directive';

/** An article in a row of others to push sideways. */
@Component({
  selector: 'app-article-tile',
  imports: [FallbackPictureDirective],
  template: `
    <button type="button" class="plain" [dir]="article().lang === 'ar' ? 'rtl' : 'ltr'" (click)="read.emit()">
      <img appFallbackPicture="assets/accueil/magazine.svg" [src]="article().img" alt="" width="250" height="140" loading="lazy" />
      <span class="category">{{ category() }}</span>
      <strong>{{ article().title }}</strong>
    </button>
  `,
  styleUrl: './article-tile.component.css',
})
export class ArticleTileComponent {
  readonly article = input.required<PicturedArticle>();
  /** The category's name. */
  readonly category = input.required<string>();
  /**
   * Carries no value: the host binds it on each tile and so knows which article was tapped.
   */
  readonly read = output();
}
