/*
 * Shows one answered question as three buttons and leaves it to the parent what they open. The
 * question's text and the link to the answer both emit read, the doctor's row emits seeDoctor. The
 * search term goes to the highlight directive for the title and for the question, and the note
 * above the doctor has a feminine form for gender F.
 */
import { Component, inject, input, output } from '@angular/core';
import { LanguageService, texts } from '../core/language.service';
import { lettersDirection } from '../core/letters';
import { AnsweringDoctorComponent } from '../doctors/answering-doctor.component';
import type { AnsweredQuestion } from '../records/question';
import { HighlightDirective } from '../ui/texts/highlight.directive';

/** A question with the doctor who has answered it. */
@Component({
  selector: 'app-question-card',
  imports: [AnsweringDoctorComponent, HighlightDirective],
  template: `
    <button type="button" class="plain question" (click)="read.emit()">
      <strong appTextHighlight [content]="question().title" [searchTerm]="term()" [dir]="letters(question().title)"></strong>
      <span appTextHighlight [content]="question().question" [searchTerm]="term()" [dir]="letters(question().question)"></span>
    </button>
    <button type="button" class="plain" (click)="seeDoctor.emit()">
      <app-answering-doctor
        [doctor]="question().doctor"
        [note]="texts()[question().doctor.gender === 'F' ? 'answeredByF' : 'answeredBy']"
      />
    </button>
    <button type="button" class="plain answer" (click)="read.emit()">{{ texts().Voirreponse }}</button>
  `,
  styleUrl: './question-card.component.css',
  // A carousel runs from left to right in Arabic too; its cards don't.
  host: { class: 'card', '[dir]': 'language.direction()' },
})
export class QuestionCardComponent {
  /**
   * Sets the direction of the card as a whole, through the host binding; title and question each
   * take theirs from their own letters, whatever the language is.
   */
  protected readonly language = inject(LanguageService);
  readonly question = input.required<AnsweredQuestion>();
  /** The word that was searched for. */
  readonly term = input('');
  readonly read = output();
  readonly seeDoctor = output();
  protected readonly texts = texts('dashbord');
  protected readonly letters = lettersDirection;
}
