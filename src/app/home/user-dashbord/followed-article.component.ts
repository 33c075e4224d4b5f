/*
 * Shows the picture of the one article held by FollowsFeed, under a title that names its author.
 * Undefined means the article is still awaited, and a skeleton appears if the last start had one;
 * null means there is none, and nothing is rendered. A tap hands the article to HomeReading.
 */
import { Component, computed, inject } from '@angular/core';
import { LanguageService, texts } from '../../core/language.service';
import { FollowsFeed } from './follows-feed';
import { HomeReading } from './home-reading';
import { HomeTitleComponent } from './home-title.component';

/** What a followed doctor has written last. */
@Component({
  selector: 'app-followed-article',
  imports: [HomeTitleComponent],
  template: `
    @if (feed.magazineDoc(); as article) {
      <app-home-title [title]="title()" />
      <button type="button" class="plain" [attr.aria-label]="article.title" (click)="reading.goToArticle(article)"
        ><img [src]="article.img" alt=""
      /></button>
    } @else if (feed.magazineDoc() === undefined && feed.expected()?.article) {
      <app-home-title />
      <div class="skeleton" aria-hidden="true"></div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button,
    .skeleton {
      display: block;
      inline-size: calc(100% - 2 * var(--space-4));
      aspect-ratio: 16 / 9;
      margin: var(--space-1) var(--space-4) var(--space-4);
    }
    button {
      border-radius: var(--radius);
      box-shadow: var(--shadow);
      overflow: hidden;
    }
    .skeleton {
      border-radius: var(--radius);
      block-size: auto;
    }
    img {
      inline-size: 100%;
      block-size: 100%;
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
  `,
})
export class FollowedArticleComponent {
  private readonly language = inject(LanguageService);
  protected readonly feed = inject(FollowsFeed);
  protected readonly reading = inject(HomeReading);
  private readonly texts = texts('dashbord');
  /**
   * Joins the doctor's title, first name and the closing words with spaces; empty parts are left
   * out, so no double space appears. A gender of 'F' picks publicationF, and any other value, or
   * none, picks publication.
   */
  protected readonly title = computed(() => {
    const doctor = this.feed.magazineDoc()?.doctor;
    if (!doctor) return '';
    // Taken off its service and called bare, so local must not depend on this.
    const { local } = this.language;
    return [local(doctor, 'title'), local(doctor, 'firstname'), this.texts()[doctor.gender === 'F' ? 'publicationF' : 'publication']]
      .filter(Boolean)
      .join(' ');
  });
}
