import { Component, computed, inject, input, output } from '@angular/core';
import { FallbackPictureDirective } from '../ui/fallback-picture.directive';
import { verifArabicLang } from '../core/custom-function';
import { doctorPicture } from '../doctors/doctor-picture';
import { LanguageService, texts } from '../core/language.service';
import type { AnsweredQuestion } from '../records/question';

/** A question with the doctor who has answered it. */
@Component({
  selector: 'app-question-card',
  imports: [FallbackPictureDirective],
  template: `
    <button type="button" class="plain question" (click)="read.emit()">
      <strong [dir]="letters(question().title)">{{ question().title }}</strong>
      <span [dir]="letters(question().question)">{{ question().question }}</span>
    </button>
    <button type="button" class="plain row" (click)="seeDoctor.emit()">
      <img appFallbackPicture="assets/telemed/noimg.svg" [src]="picture()" alt="" width="46" height="46" loading="lazy" draggable="false" />
      <span class="grow">
        <strong>{{ name() }}</strong>
        <small class="soft">{{ texts()[question().doctor.gender === 'F' ? 'answeredByF' : 'answeredBy'] }}</small>
      </span>
    </button>
    <button type="button" class="plain answer" (click)="read.emit()">{{ texts().Voirreponse }}</button>
  `,
  styleUrl: './question-card.component.css',
  // A carousel runs from left to right in Arabic too; its cards don't.
  host: { class: 'card', '[dir]': 'language.direction()' },
})
export class QuestionCardComponent {
  protected readonly language = inject(LanguageService);
  readonly question = input.required<AnsweredQuestion>();
  readonly read = output();
  readonly seeDoctor = output();
  protected readonly texts = texts('dashbord');
  protected readonly picture = computed(() => doctorPicture(this.question().doctor.img));
  protected readonly name = computed(() => this.language.local(this.question().doctor, 'name'));

  /** A text runs as its own letters do, whatever the language of the app. */
  protected letters(text: string | null | undefined): 'ltr' | 'rtl' {
    return verifArabicLang(text ?? '') ? 'rtl' : 'ltr';
  }
}
