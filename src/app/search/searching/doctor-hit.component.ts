/*
 * Draws one doctor as a card that can be tapped as a whole and passes the tap on through `open`.
 * The name and the place follow the `doctor` input, and the name goes to the highlight directive
 * together with `term`. Projected content comes after the button, whose stretched `::after` covers
 * the card, so a control placed there has to be positioned above it to get its own taps.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { LanguageService } from '../../core/language.service';
import { doctorPlace } from '../../doctors/doctor-place';
import type { DoctorListRecord } from '../../records/doctor-search';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { HighlightDirective } from '../../ui/texts/highlight.directive';

/** A doctor found or opened before; what it holds stands at its end. */
@Component({
  selector: 'app-doctor-hit',
  imports: [FallbackPictureDirective, HighlightDirective],
  template: `
    <div class="card row">
      <button type="button" class="plain row grow" (click)="open.emit()">
        <img class="avatar" appFallbackPicture="assets/telemed/noimg.svg" [src]="doctor().img" alt="" loading="lazy" />
        <span class="grow">
          <strong appTextHighlight [content]="name()" [searchTerm]="term()"></strong>
          <span class="soft">{{ local(doctor(), 'speciality') }}</span>
          <span class="soft"
            ><bdi>{{ place() }}</bdi></span
          >
        </span>
      </button>
      <ng-content />
    </div>
  `,
  styles: `
    .card {
      position: relative;
      padding: var(--space-3);
    }
    /* The whole card answers. */
    button::after {
      content: '';
      position: absolute;
      inset: 0;
    }
    .avatar {
      border-radius: var(--radius-small);
    }
    .grow > * {
      display: block;
    }
    .soft {
      font-size: 0.9375rem;
      line-height: 1.4;
    }
  `,
})
export class DoctorHitComponent {
  readonly doctor = input.required<DoctorListRecord>();
  readonly term = input('');
  /**
   * Carries no value: the parent already holds the record that it passed in.
   */
  readonly open = output();

  private readonly language = inject(LanguageService);
  /**
   * Called as a method of this component, so the function must not rely on the language service
   * being its `this`.
   */
  protected readonly local = this.language.local;
  protected readonly name = computed(() => this.local(this.doctor(), 'name'));
  protected readonly place = computed(() => doctorPlace(this.doctor(), this.language));
}
