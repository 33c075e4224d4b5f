/*
 * Shows the answers held by FollowsFeed as a carousel of question cards. While the answers are
 * undefined, a skeleton keeps the place if the last start had some to show; an empty list renders
 * nothing, title included. The carousel is deferred, with a skeleton of the same block as its
 * placeholder. Taps on a card go to HomeReading, either for the question or for its doctor.
 */
import { Component, inject } from '@angular/core';
import type { SwiperOptions } from 'swiper/types';
import { texts } from '../../core/language.service';
import { QuestionCardComponent } from '../../questions/question-card.component';
import { SwiperComponent } from '../../ui/pictures/swiper/swiper.component';
import { FollowsFeed } from './follows-feed';
import { HomeReading } from './home-reading';
import { HomeTitleComponent } from './home-title.component';

/** What followed doctors have answered lately. */
@Component({
  selector: 'app-follow-answers',
  imports: [HomeTitleComponent, QuestionCardComponent, SwiperComponent],
  template: `
    @if (feed.followsQuest(); as answers) {
      @if (answers.length) {
        <app-home-title [title]="texts().responses" />
        <div class="place">
          @defer {
            <app-swiper
              animate.enter="fadeInOut"
              swiperClass="swiperQuest"
              [swiperTimeout]="0"
              [options]="options"
              [SwiperTemplate]="cards"
            />
          } @placeholder {
            <div class="skeleton" aria-hidden="true"></div>
          }
        </div>
        <ng-template #cards>
          @for (question of answers; track question.id) {
            <div class="swiper-slide"
              ><app-question-card [question]="question" (read)="reading.goToDetais(question)" (seeDoctor)="reading.toDoc(question)"
            /></div>
          }
        </ng-template>
      }
    } @else if (feed.expected()?.answers) {
      <app-home-title [title]="texts().responses" />
      <div class="place"><div class="skeleton" aria-hidden="true"></div></div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .place {
      block-size: calc(86px + 8lh);
      overflow: hidden;
    }
    .swiper-slide {
      inline-size: auto;
      padding: var(--space-1) 0 var(--space-3);
    }
    .place ::ng-deep [class*='swiper-slide-shadow'] {
      border-radius: var(--radius);
      background: rgb(29 43 54 / 5%);
    }
    .skeleton {
      border-radius: var(--radius);
      inline-size: 290px;
      block-size: 260px;
      margin: 4px auto;
    }
  `,
})
export class FollowAnswersComponent {
  /**
   * An empty array is truthy, so it enters the template's first branch and is stopped by the
   * length check there; only undefined reaches the skeleton branch.
   */
  protected readonly feed = inject(FollowsFeed);
  protected readonly reading = inject(HomeReading);
  protected readonly texts = texts('dashbord');
  /**
   * The automatic slide width relies on the slides' own inline-size in the styles. Limiting
   * focusableElements to inputs lets a drag begin on a button inside a card. The carousel starts
   * at index 1, the second card, so that a neighbour can show on both sides. The slideShadows
   * create the elements that the ::ng-deep rule recolours.
   */
  protected readonly options: SwiperOptions = {
    effect: 'coverflow',
    grabCursor: true,
    focusableElements: 'input',
    centeredSlides: true,
    slidesPerView: 'auto',
    initialSlide: 1,
    observer: true,
    coverflowEffect: { rotate: 50, stretch: 0, depth: 100, modifier: 1, slideShadows: true },
  };
}
