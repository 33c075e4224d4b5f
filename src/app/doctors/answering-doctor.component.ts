/*
 * Shows one doctor in a row, from the record that the parent passes in. Name and speciality go
 * through the language service at each drawing, while the picture's address is computed from the
 * record and kept until another one arrives.
 */
import { Component, computed, inject, input } from '@angular/core';
import { LanguageService } from '../core/language.service';
import type { AnsweringDoctor } from '../records/question';
import { FallbackPictureDirective } from '../ui/pictures/fallback-picture.directive';
import { doctorPicture } from './doctor-picture';

/** The line of the doctor who has answered: his picture, his name, and his speciality unless something else is to be said. */
@Component({
  selector: 'app-answering-doctor',
  imports: [FallbackPictureDirective],
  template: `
    <img appFallbackPicture="assets/telemed/noimg.svg" [src]="picture()" alt="" width="46" height="46" loading="lazy" draggable="false" />
    <span class="grow">
      <strong>{{ local(doctor(), 'name') }}</strong>
      <small class="soft">{{ note() || local(doctor(), 'speciality') }}</small>
    </span>
  `,
  styles: `
    img {
      flex: none;
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
    .grow {
      display: flex;
      flex-direction: column;
    }
    strong {
      overflow: hidden;
      font-size: 0.9375rem;
      font-weight: 600;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    small {
      line-height: 1.3;
    }
  `,
  host: { class: 'row' },
})
export class AnsweringDoctorComponent {
  readonly doctor = input.required<AnsweringDoctor>();
  /**
   * Takes the place of the speciality; an empty text counts as none.
   */
  readonly note = input('');
  /**
   * The template calls it as a member of this component, so it has to work without the service as
   * its `this`.
   */
  protected readonly local = inject(LanguageService).local;
  protected readonly picture = computed(() => doctorPicture(this.doctor().img, { standIn: 'assets/img/icon.svg' }));
}
