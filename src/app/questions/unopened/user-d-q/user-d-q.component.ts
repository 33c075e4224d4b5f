/*
 * Shows a question and lets its answer be edited in a text box. Each input is written straight
 * into `reply` of the record passed as `id`: no signal is set and no event emitted, so the opener
 * has to read the text from the object that it handed over. The doctor's card appears only when
 * the record names a doctor.
 */
import { Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { lettersDirection } from '../../../core/letters';
import { AnsweringDoctorComponent } from '../../../doctors/answering-doctor.component';
import type { AnsweringDoctor, QuestionRecord } from '../../../records/question';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import { UsersTextComponent } from '../../../ui/texts/users-text.component';

/** In an older record a doctor's name has no title, and his picture has another name. */
type OlderQuestion = QuestionRecord & { doctor?: (AnsweringDoctor & { image?: string }) | null };

/** A question with its answer as a text to edit: what is typed stays in the opener's record. */
@Component({
  selector: 'app-user-d-q',
  imports: [AnsweringDoctorComponent, IonContent, PageHeaderComponent, UsersTextComponent],
  template: `
    <app-page-header title="Retour" />
    <ion-content>
      <div class="column">
        <h1><app-users-text [text]="id().title" /></h1>
        <app-users-text class="soft" [text]="id().question" />
        <section class="card">
          @if (doctor(); as doctor) {
            <app-answering-doctor [doctor]="doctor" />
          }
          <textarea
            #reply
            rows="6"
            aria-label="Réponse"
            [dir]="letters(reply.value)"
            [value]="id().reply ?? ''"
            (input)="id().reply = reply.value"
          ></textarea>
        </section>
      </div>
    </ion-content>
  `,
  styles: `
    textarea {
      box-sizing: border-box;
      inline-size: 100%;
      margin-block-start: var(--space-3);
      padding: var(--space-3);
      border: 1px solid var(--vantu-line);
      border-radius: var(--radius-small);
      background: none;
      color: inherit;
      font: inherit;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserDQComponent {
  readonly id = input.required<OlderQuestion>();
  /**
   * Makes a copy, because writing the title into the opener's record would add another "Dr. " at
   * the next opening. No doctor passes through as null or undefined, which leaves out the card.
   * Typing changes the record without notifying `id`, so this isn't computed again for each
   * letter.
   */
  protected readonly doctor = computed(() => {
    const { doctor } = this.id();
    return doctor && { ...doctor, img: doctor.image, name: `Dr. ${doctor.name}` };
  });
  /**
   * The template calls it with the text now in the box, so the direction follows what is typed.
   */
  protected readonly letters = lettersDirection;
}
