/*
 * Draws one question of the doctor's lists as a single button that emits open. The list it stands
 * in decides how it looks: the published one leaves out the row about the patient, the closed one
 * shortens the name and hides the picture of the person, and only the waiting one invites to
 * answer. Everything is computed from the two required inputs, so a card that gets another
 * question or list redraws by itself.
 */
import { Component, computed, input, output } from '@angular/core';
import { lettersDirection } from '../../core/letters';
import type { DoctorQuestionRecord } from '../../records/question';
import type { ListId } from './doctor-questions';

/** A patient's question in one of the doctor's lists. */
@Component({
  selector: 'app-doctor-question-card',
  template: `
    <button type="button" class="plain card" (click)="open.emit()">
      @if (list() !== 'publish') {
        <span class="row">
          <img [src]="picture()" alt="" width="44" height="44" />
          <span class="grow">
            <strong>{{ name() }}</strong>
            @if (question().patient?.location; as location) {
              <small class="soft">{{ location }}</small>
            }
          </span>
        </span>
      }
      <strong [dir]="letters(question().title)">{{ question().title }}</strong>
      <span class="text" [dir]="letters(list() === 'encours' ? question().question : question().title)">{{ question().question }}</span>
      <span class="answer">{{ list() === 'encours' ? 'Répondre' : 'Voir réponses' }}</span>
    </button>
  `,
  styles: `
    .card {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      inline-size: 100%;
      padding: var(--space-4);
    }
    img {
      flex: none;
      border-radius: 50%;
    }
    .grow {
      display: flex;
      flex-direction: column;
    }
    strong,
    .text {
      overflow-wrap: anywhere;
      text-align: start;
    }
    .text {
      display: -webkit-box;
      overflow: hidden;
      color: var(--vantu-ink-soft);
      white-space: pre-line;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    .answer {
      padding: var(--space-3);
      border-radius: var(--radius-full);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent-strong);
      font-weight: 600;
      text-align: center;
    }
  `,
})
export class DoctorQuestionCardComponent {
  readonly question = input.required<DoctorQuestionRecord>();
  readonly list = input.required<ListId>();
  readonly open = output();

  /**
   * In the closed list each patient gets the app's icon. Elsewhere only gender F chooses
   * women.svg, so a question without a patient or without a gender shows men.svg.
   */
  protected readonly picture = computed(() => {
    if (this.list() === 'closed') return 'assets/img/icon.svg';
    return this.question().patient?.gender === 'F' ? 'assets/telemed/women.svg' : 'assets/telemed/men.svg';
  });
  /** Once the doctor has answered, the patient's first name is enough. */
  protected readonly name = computed(() => {
    // A missing patient or name becomes an empty text, so that split() below still has something
    // to work on and the card shows an empty name.
    const name = this.question().patient?.name ?? '';
    return this.list() === 'closed' ? name.split(' ')[0] : name;
  });
  /**
   * The template calls it for the title and for the text; outside the waiting list the text takes
   * the direction of the title.
   */
  protected readonly letters = lettersDirection;
}
