/*
 * Arranges the lower blocks of the home and lets them in by stages. The speciality tiles are there
 * from the start; `shown` above 0 adds the scan card and the questions, above 1 the articles and
 * the ask card. Patients also get their followed answers and article, and FollowsFeed decides on
 * which side of the tiles the answers stand.
 */
import { Component, computed, inject, input } from '@angular/core';
import { piecemeal } from '../../ui/lists/piecemeal';
import { AskCardComponent } from './ask-card.component';
import { FollowAnswersComponent } from './follow-answers.component';
import { FollowedArticleComponent } from './followed-article.component';
import { FollowsFeed } from './follows-feed';
import { MagazineBlockComponent } from './magazine-block.component';
import { QuestionsBlockComponent } from './questions-block.component';
import { ScanCardComponent } from './scan-card.component';
import { SpecialityTilesComponent } from './speciality-tiles.component';

/** The home below its first blocks. */
@Component({
  selector: 'app-home-rest',
  imports: [
    AskCardComponent,
    FollowAnswersComponent,
    FollowedArticleComponent,
    MagazineBlockComponent,
    QuestionsBlockComponent,
    ScanCardComponent,
    SpecialityTilesComponent,
  ],
  template: `
    @if (patient() && answersFirst()) {
      <app-follow-answers />
    }
    <app-speciality-tiles />
    @if (patient() && !answersFirst()) {
      <app-follow-answers />
    }
    @if (shown() > 0) {
      @if (patient()) {
        <app-followed-article />
      }
      <app-scan-card />
      <app-questions-block />
    }
    @if (shown() > 1) {
      <app-magazine-block />
      <app-ask-card />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class HomeRestComponent {
  readonly patient = input.required<boolean>();
  /**
   * This component doesn't provide the feed itself: it comes from the home page, which also loads
   * it. While expected() is undefined, the answers take the place below the tiles.
   */
  private readonly feed = inject(FollowsFeed);
  /** Answers that nobody expected come below the tiles, which may be under a finger by then. */
  protected readonly answersFirst = computed(() => !!this.feed.expected()?.answers);
  /**
   * 2 matches the highest stage in the template, where the last blocks wait for a value above 1.
   */
  protected readonly shown = piecemeal(
    () => true,
    () => 2,
  );
}
