/*
 * Shows the published questions from HomeContent as a strip of cards, in one of three states.
 * Undefined gives a heading without a button over two skeletons, hidden from screen readers; a
 * filled list gives the cards; an empty one gives nothing at all. Reading a card and seeing its
 * doctor both go through HomeReading.
 */
import { Component, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { QuestionCardComponent } from '../../questions/question-card.component';
import { HomeShortcuts } from '../home-shortcuts.service';
import { HomeContent } from './home-content';
import { HomeReading } from './home-reading';
import { HomeTitleComponent } from './home-title.component';

/** Published questions; gone, heading and all, when there are none. */
@Component({
  selector: 'app-questions-block',
  imports: [HomeTitleComponent, QuestionCardComponent],
  template: `
    @if (questions(); as questions) {
      @if (questions.length) {
        <app-home-title [title]="questionTexts().Tout" [all]="texts().voitTous" (open)="shortcuts.goTo('allQuest')" />
        <div class="strip sideways">
          @for (question of questions; track question.id) {
            <app-question-card [question]="question" (read)="reading.goToDetais(question)" (seeDoctor)="reading.toDoc(question)" />
          }
        </div>
      }
    } @else {
      <app-home-title [title]="questionTexts().Tout" />
      <div class="strip sideways" aria-hidden="true">
        @for (card of [0, 1]; track card) {
          <div class="skeleton"></div>
        }
      </div>
    }
  `,
  styleUrl: './strip.css',
  styles: `
    app-question-card {
      --text-lines: 5;
    }
    .skeleton {
      inline-size: 290px;
      block-size: 308px;
    }
  `,
})
export class QuestionsBlockComponent {
  protected readonly questions = inject(HomeContent).questions;
  protected readonly shortcuts = inject(HomeShortcuts);
  protected readonly reading = inject(HomeReading);
  protected readonly texts = texts('dashbord');
  /**
   * The heading comes from this section, the label of its button from 'dashbord'.
   */
  protected readonly questionTexts = texts('Question');
}
