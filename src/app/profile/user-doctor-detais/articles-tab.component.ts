import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { eyeOutline, videocamOutline } from 'ionicons/icons';
import type { PicturedArticle, MagazineCategoryRecord } from '../../records/article';
import { LanguageService } from '../../core/language.service';
import { Panels } from '../../core/panels.service';

/** A doctor's articles in the magazine, each laid out in its own language. */
@Component({
  selector: 'app-articles-tab',
  imports: [IonIcon],
  template: `
    @for (article of articles(); track article.id_mag) {
      <button type="button" class="plain card" [dir]="article.lang === 'ar' ? 'rtl' : 'ltr'" (click)="goToArticle(article)">
        <span class="picture"><img [src]="article.img" alt="" loading="lazy" /><span class="category">{{ getCatName(article.category) }}</span></span>
        <strong>{{ article.title }}</strong>
        <span class="row soft">
          <ion-icon [icon]="icons.eyeOutline" aria-hidden="true" />{{ article.nb_view }}
          @if (article.video) { <ion-icon [icon]="icons.videocamOutline" aria-hidden="true" />{{ article.lang === 'ar' ? 'فيديو' : 'Vidéo' }} }
        </span>
      </button>
    }
  `,
  styles: `
    :host { display: contents }
    button { overflow: hidden; padding: 0 }
    .picture { position: relative; display: block; background: var(--vantu-line) }
    img { display: block; inline-size: 100%; aspect-ratio: 16 / 8; object-fit: cover }
    .category { position: absolute; inset-block-end: var(--space-3); inset-inline-start: var(--space-4); padding: 4px 12px; border-radius: var(--radius-full); background: var(--vantu-accent); color: #fff; font-size: 0.8125rem; font-weight: 600 }
    strong { display: block; padding: var(--space-3) var(--space-4) 0; font-weight: 600 }
    .row { justify-content: flex-end; gap: 6px; padding: var(--space-2) var(--space-4) var(--space-3); font-size: 0.875rem }
    ion-icon { font-size: 18px }
  `,
})
export class ArticlesTabComponent {
  private readonly language = inject(LanguageService);
  private readonly panels = inject(Panels);
  readonly articles = input.required<readonly PicturedArticle[]>();
  readonly categories = input.required<readonly MagazineCategoryRecord[]>();
  protected readonly icons = { eyeOutline, videocamOutline };

  protected getCatName(category: string): string {
    const found = this.categories().find(({ id }) => id === category);
    return (this.language.langDetect() === 'ar' && found?.title_ar) || (found?.title ?? 'No cat');
  }

  protected goToArticle(article: PicturedArticle): void {
    void this.panels.article(article, this.getCatName(article.category));
  }
}
