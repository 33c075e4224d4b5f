import { Component, inject } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { HomeShortcuts } from '../home-shortcuts.service';
import { texts } from '../../core/language.service';
import { HomeContent } from './home-content';
import { HomeReading } from './home-reading';
import { HomeTitleComponent } from './home-title.component';

/** The newest articles of the health magazine. */
@Component({
  selector: 'app-magazine-block',
  imports: [HomeTitleComponent, IonSkeletonText],
  template: `
    <app-home-title [title]="dashbord().magazine" [all]="dashbord().voitTous" (open)="shortcuts.goTo('Magazine')" />
    <div class="strip">
      @for (article of content.magazines(); track article.id_mag) {
        <button type="button" class="plain article" [dir]="article.lang === 'ar' ? 'rtl' : 'ltr'" (click)="reading.goToArticle(article)">
          <img [src]="article.img" alt="" width="250" height="140" loading="lazy" />
          <span class="category">{{ content.getCatName(article.category, article.lang) }}</span>
          <strong>{{ article.title }}</strong>
        </button>
      } @empty {
        @if (!content.magazines()) {
          @for (card of [0, 1]; track card) { <ion-skeleton-text [animated]="true" /> }
        }
      }
    </div>
  `,
  styleUrls: ['./strip.css', './magazine-block.component.css'],
})
export class MagazineBlockComponent {
  protected readonly content = inject(HomeContent);
  protected readonly reading = inject(HomeReading);
  protected readonly shortcuts = inject(HomeShortcuts);
  protected readonly dashbord = texts('dashbord');
}
