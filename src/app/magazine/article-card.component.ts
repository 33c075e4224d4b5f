/*
 * Draws one article as a single button and hands it to the panels when tapped. The text direction
 * and the word for a video follow the article's own `lang`, not the language of the app. The
 * category's name comes from the shared `MagazineCategories`, which the card only reads, so a list
 * of many cards causes no requests of its own.
 */
import { Component, computed, inject, input } from '@angular/core';
import { eyeOutline, videocamOutline } from 'ionicons/icons';
import { Panels } from '../core/panels';
import type { PicturedArticle } from '../records/article';
import { FallbackPictureDirective } from '../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../ui/pictures/ion-icon';
import { MagazineCategories } from './magazine-categories.service';

/** An article as a list shows it, laid out in its own language; a tap opens it. The host loads the categories. */
@Component({
  selector: 'app-article-card',
  imports: [FallbackPictureDirective, IonIcon],
  template: `
    <button type="button" class="plain card" [dir]="article().lang === 'ar' ? 'rtl' : 'ltr'" (click)="goToArticle()">
      <span class="picture"
        ><img appFallbackPicture="assets/accueil/magazine.svg" [src]="article().img" alt="" loading="lazy" /><span class="category">{{
          category()
        }}</span></span
      >
      <strong>{{ article().title }}</strong>
      <span class="row soft">
        <ion-icon [icon]="icons.eyeOutline" />{{ article().nb_view }}
        @if (article().video) {
          <ion-icon [icon]="icons.videocamOutline" />{{ article().lang === 'ar' ? 'فيديو' : 'Vidéo' }}
        }
      </span>
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      overflow: hidden;
      padding: 0;
    }
    .picture {
      position: relative;
      display: block;
      background: var(--vantu-accent-soft);
    }
    img {
      display: block;
      inline-size: 100%;
      aspect-ratio: 16 / 8;
      object-fit: cover;
    }
    .category {
      position: absolute;
      inset-block-end: var(--space-3);
      inset-inline-start: var(--space-4);
      padding: 4px 12px;
      border-radius: var(--radius-full);
      background: var(--vantu-accent);
      color: #fff;
      font-size: 0.8125rem;
      font-weight: 600;
    }
    strong {
      display: block;
      padding: var(--space-3) var(--space-4) 0;
      font-weight: 600;
    }
    .row {
      justify-content: flex-end;
      gap: 6px;
      padding: var(--space-2) var(--space-4) var(--space-3);
      font-size: 0.875rem;
    }
    ion-icon {
      font-size: 18px;
    }
  `,
})
export class ArticleCardComponent {
  /**
   * Required, so reading it before the host has bound it throws: keep it out of the constructor.
   */
  readonly article = input.required<PicturedArticle>();
  private readonly magazineCategories = inject(MagazineCategories);
  private readonly panels = inject(Panels);
  /**
   * `nameOf` reads the signal of categories, so a card drawn too early corrects itself: it shows
   * "No cat" until they arrive, then, for category 1, "Nutrition". An Arabic article whose
   * category has no `title_ar` keeps "No cat".
   */
  protected readonly category = computed(() => this.magazineCategories.nameOf(this.article()));
  /**
   * A template reaches only members of its class, so the imported icons need a field.
   */
  protected readonly icons = { eyeOutline, videocamOutline };

  protected goToArticle(): void {
    // The panel gets the article alone, without the name shown on the card.
    void this.panels.article(this.article());
  }
}
