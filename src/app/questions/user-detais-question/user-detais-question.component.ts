/*
 * Shows a published question with its answer and similar content, and reports a view as it opens.
 * The `id` input is the whole record, not just its key, and the question, the answer and the
 * doctor are all read from it without loading anything more. With a doctor in the record, his card
 * and two buttons each hand him to `AnswerRoads`, told apart by the further arguments.
 */
import { Component, inject, input, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { calendarOutline } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { Requests } from '../../core/requests.service';
import { AnswerRoads } from '../../doctors/answer-roads.service';
import { AnsweringDoctorComponent } from '../../doctors/answering-doctor.component';
import { SimilarContentComponent, SpecialityName } from '../../magazine/similar-content/similar-content.component';
import type { QuestionRecord } from '../../records/question';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { UsersTextComponent } from '../../ui/texts/users-text.component';

/** A published question with its answer, and the ways to the doctor who gave it. */
@Component({
  selector: 'app-user-detais-question',
  imports: [AnsweringDoctorComponent, IonButton, IonContent, IonIcon, PageHeaderComponent, SimilarContentComponent, UsersTextComponent],
  template: `
    <app-page-header picture="assets/accueil/question.svg" [title]="id().title ?? ''" />
    <ion-content>
      <div class="column">
        <section class="card">
          <h1><app-users-text [text]="id().title" /></h1>
          <app-users-text [text]="id().question" />
        </section>
        <section class="card">
          <h2>{{ texts().Reponse }}</h2>
          @if (id().doctor; as doctor) {
            <button type="button" class="plain" (click)="roads.toDoctor(doctor, 0)"><app-answering-doctor [doctor]="doctor" /></button>
            <app-users-text class="answer" [text]="answer()" />
            <div class="row">
              <ion-button class="grow" (click)="roads.toDoctor(doctor, 0, true)">{{ texts().posez }}</ion-button>
              <ion-button color="warning" [attr.aria-label]="controls().reserver" (click)="roads.toDoctor(doctor, 1)"
                ><ion-icon slot="icon-only" [icon]="calendar"
              /></ion-button>
            </div>
          } @else if (answer() !== null) {
            <p class="answer soft">{{ texts().Aucun }}</p>
          }
        </section>
        <app-similar-content from="question_similar" [id]="id().id" [speciality]="speciality()" />
      </div>
    </ion-content>
  `,
  styles: `
    section {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    .answer {
      padding: var(--space-3);
      border-radius: var(--radius-small);
      background: var(--vantu-accent-soft);
    }
    ion-button {
      white-space: normal;
    }
  `,
})
export class UserDetaisQuestionComponent implements OnInit {
  private readonly requests = inject(Requests);
  protected readonly roads = inject(AnswerRoads);
  readonly id = input.required<QuestionRecord>();
  protected readonly texts = texts('Question');
  protected readonly controls = texts('controls');
  protected readonly calendar = calendarOutline;

  /**
   * The view is reported here and not in the constructor, because a required input throws when it
   * is read before it has been set. It happens once for each opened page; the page doesn't wait
   * for the result.
   */
  ngOnInit(): void {
    void this.requests.write('PatientQuestions/', { id: this.id().id, action: 'view' }, { quiet: true });
  }

  /**
   * Gives the doctor's speciality under the keys that the similar content takes: `id_speciality`
   * becomes `id`, and `speciality_ar` becomes `name_ar`. The empty object stands in for a missing
   * doctor, so that a record without one ends in null like a doctor without a speciality.
   */
  protected speciality(): SpecialityName | null {
    const { id_speciality: id, speciality: name, speciality_ar: name_ar } = this.id().doctor ?? {};
    return id ? { id, name, name_ar } : null;
  }

  /**
   * A record's `reply` can also be a list of answers, as the patient's own questions have it; a
   * list or a missing reply gives null. The template needs null apart from a text: without a
   * doctor, a text brings up the `Aucun` line, and null leaves the space under the heading bare.
   */
  protected answer(): string | null {
    const { reply } = this.id();
    return typeof reply === 'string' ? reply : null;
  }
}
