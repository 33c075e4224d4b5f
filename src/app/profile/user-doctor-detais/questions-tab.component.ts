import { Component, inject, input } from '@angular/core';
import { FallbackPictureDirective } from '../../ui/fallback-picture.directive';
import { UsersTextComponent } from '../../ui/users-text.component';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { QuestionRecord } from '../../records/question';
import { LanguageService } from '../../core/language.service';
import { Panels } from '../../core/panels.service';
import { doctorPicture } from '../../doctors/doctor-picture';

/** Questions of patients that a doctor has answered in public. */
@Component({
  selector: 'app-questions-tab',
  imports: [FallbackPictureDirective, UsersTextComponent],
  template: `
    @for (one of questions(); track $index) {
      <button type="button" class="plain card" (click)="goToDetais(one)">
        <h3><app-users-text [text]="one.title" /></h3>
        <app-users-text class="soft" [text]="one.question" />
        <span class="row">
          <img appFallbackPicture="assets/telemed/noimg.svg" class="avatar" [src]="picture(one)" alt="" loading="lazy" />
          <span class="grow"><strong>{{ local(doctor(), 'name') }}</strong><br /><small class="soft">{{ local(doctor(), 'speciality') }}</small></span>
        </span>
        <app-users-text class="reply" [text]="answer(one)" />
      </button>
    }
  `,
  styles: `
    :host { display: contents }
    button { display: flex; flex-direction: column; gap: var(--space-3); padding: var(--space-4) }
    .avatar { inline-size: 44px; block-size: 44px }
    .reply { padding: var(--space-3); border-radius: var(--radius-small); background: var(--vantu-accent-soft) }
  `,
})
export class QuestionsTabComponent {
  private readonly panels = inject(Panels);
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly questions = input.required<readonly QuestionRecord[]>();
  protected readonly local = inject(LanguageService).local;

  /** A published question has one answer, in words. */
  protected answer({ reply }: QuestionRecord): string {
    return typeof reply === 'string' ? reply : '';
  }

  protected picture(question: QuestionRecord): string {
    return doctorPicture(question.doctor?.img);
  }

  protected goToDetais(question: QuestionRecord): void {
    void this.panels.question(question);
  }
}
