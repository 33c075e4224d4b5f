/*
 * Lists a doctor's answered questions as cards, each with title, question, the doctor and the
 * answer. The doctor's details come from the one record given for the whole tab, but the picture
 * comes from the question's own doctor. A tap hands the question to `Panels`, so this component
 * keeps no state.
 */
import { Component, inject, input } from '@angular/core';
import { Panels } from '../../core/panels';
import { AnsweringDoctorComponent } from '../../doctors/answering-doctor.component';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { QuestionRecord } from '../../records/question';
import { UsersTextComponent } from '../../ui/texts/users-text.component';

/** Questions of patients that a doctor has answered in public. */
@Component({
  selector: 'app-questions-tab',
  imports: [AnsweringDoctorComponent, UsersTextComponent],
  template: `
    @for (one of questions(); track $index) {
      <button type="button" class="plain card" (click)="goToDetais(one)">
        <h3><app-users-text [text]="one.title" /></h3>
        <app-users-text class="soft" [text]="one.question" />
        <app-answering-doctor [doctor]="{ ...doctor(), img: one.doctor?.img }" />
        <app-users-text class="reply" [text]="answer(one)" />
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
      padding: var(--space-4);
    }
    .reply {
      padding: var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
    }
  `,
})
export class QuestionsTabComponent {
  private readonly panels = inject(Panels);
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly questions = input.required<readonly QuestionRecord[]>();

  /** A published question has one answer, in words. */
  protected answer({ reply }: QuestionRecord): string {
    // A `reply` may also be something other than text; an empty string then keeps such a value out
    // of the card.
    return typeof reply === 'string' ? reply : '';
  }

  protected goToDetais(question: QuestionRecord): void {
    // The whole record is passed on, not just an id. Nothing here waits for the panel, hence the
    // `void`.
    void this.panels.question(question);
  }
}
