/*
 * Shows the articles held by HomeContent as a strip of tiles under a heading. The block loads
 * nothing itself: it follows the `magazines` signal, which the home page has refreshed. Undefined
 * means still on the way and shows two skeletons, while an empty list leaves the strip bare under
 * its heading. A tap on a tile goes to HomeReading, a tap on the heading's button to
 * HomeShortcuts.
 */
import { Component, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { ArticleTileComponent } from '../../magazine/article-tile.component';
import { MagazineCategories } from '../../magazine/magazine-categories.service';
import { HomeShortcuts } from '../home-shortcuts.service';
import { HomeContent } from './home-content';
import { HomeReading } from './home-reading';
import { HomeTitleComponent } from './home-title.component';

/** The newest articles of the health magazine, and the way to all of it. */
@Component({
  selector: 'app-magazine-block',
  imports: [ArticleTileComponent, HomeTitleComponent],
  template: `
    <app-home-title [title]="texts().magazine" [all]="texts().voitTous" (open)="shortcuts.goTo('Magazine')" />
    <div class="strip sideways">
      @for (article of homeContent.magazines(); track article.id_mag) {
        <app-article-tile [article]="article" [category]="magazineCategories.nameOf(article)" (read)="reading.goToArticle(article)" />
      } @empty {
        @if (!homeContent.magazines()) {
          <div class="skeleton"></div><div class="skeleton"></div>
        }
      }
    </div>
  `,
  styleUrl: './strip.css',
  styles: `
    .skeleton {
      inline-size: 250px;
      block-size: 226px;
    }
  `,
})
export class MagazineBlockComponent {
  /**
   * Gives each tile the name of its category; the home page starts loading the categories along
   * with the articles.
   */
  protected readonly magazineCategories = inject(MagazineCategories);
  /**
   * Provided by the home page, so this is the instance that its refresh fills, shared with the
   * questions block.
   */
  protected readonly homeContent = inject(HomeContent);
  protected readonly reading = inject(HomeReading);
  protected readonly shortcuts = inject(HomeShortcuts);
  protected readonly texts = texts('dashbord');
}
