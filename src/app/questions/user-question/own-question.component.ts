/*
 * Draws one question of the patient as a card: the first letter of the name, the name and time,
 * the question, and the answers or a line saying that there are none. The card keeps no state; it
 * renders its inputs, and as a whole it is one button that emits `open`. The name is spread before
 * its first letter is taken, so that a character made of two code units isn't cut in half; an
 * empty name shows no letter.
 */
import { Component, input, output } from '@angular/core';
import { clockTime, slashDay } from '../../core/dates';
import { texts } from '../../core/language.service';
import { AnsweringDoctorComponent } from '../../doctors/answering-doctor.component';
import type { QuestionRecord, QuestionReply } from '../../records/question';
import { UsersTextComponent } from '../../ui/texts/users-text.component';

/** The card of one of the patient's own questions, with the answers. */
@Component({
  selector: 'app-own-question',
  imports: [AnsweringDoctorComponent, UsersTextComponent],
  template: `
    <button type="button" class="plain card" (click)="open.emit()">
      <span class="row">
        <span class="letter" aria-hidden="true">{{ [...name()][0] }}</span>
        <span class="grow"
          ><strong>{{ name() }}</strong
          ><br /><small class="soft">{{ day(question().datetime) }} {{ labels().a }} {{ time(question().datetime) }}</small></span
        >
      </span>
      <app-users-text class="title" [text]="question().title" />
      <app-users-text [text]="question().question" />
      @for (one of replies(); track one) {
        <span class="reply">
          <app-answering-doctor [doctor]="one.doctor" />
          <app-users-text [text]="one.reply" />
        </span>
      } @empty {
        <span class="reply soft">{{ texts().AucuneRep }}</span>
      }
    </button>
  `,
  styles: `
    .card {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      inline-size: 100%;
      padding: var(--space-4);
    }
    .letter {
      display: grid;
      flex: none;
      place-items: center;
      inline-size: 46px;
      block-size: 46px;
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-size: 1.25rem;
      font-weight: 600;
      text-transform: uppercase;
    }
    .title {
      font-weight: 600;
    }
    .reply {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      padding: var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-page);
    }
  `,
})
export class OwnQuestionComponent {
  readonly question = input.required<QuestionRecord>();
  /** The patient's name. */
  readonly name = input('');
  /**
   * Carries no value, so the parent has to know from its own binding which question was tapped.
   */
  readonly open = output();
  protected readonly texts = texts('Question');
  protected readonly labels = texts('labels');
  /**
   * Day and time are both formatted from the same `datetime`; the template reaches these functions
   * only as members.
   */
  protected readonly day = slashDay;
  protected readonly time = clockTime;

  /**
   * Only a list counts as answers here. A reply that is a plain text, or none at all, gives an
   * empty list, and the template then shows `AucuneRep`.
   */
  protected replies(): readonly QuestionReply[] {
    const { reply } = this.question();
    return Array.isArray(reply) ? reply : [];
  }
}
