/*
 * Draws one doctor as a single large button; the booking label at its foot is part of it, so a tap
 * anywhere on the card emits the same event. Fee, duration and biography each appear under their
 * own condition: the fee if isFee accepts it, the duration unless it is null or undefined, so a 0
 * would be shown. The browser may skip drawing cards that are off screen and then reckons with a
 * height of 260px until it knows the real one. The clip margin leaves room for the camera badge,
 * which sticks out of the picture by 6px.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { videocam } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { titleCase } from '../../core/title-case';
import { doctorPicture } from '../../doctors/doctor-picture';
import { isFee } from '../../doctors/fees';
import type { DoctorListRecord } from '../../records/doctor-search';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** A doctor with what his teleconsultations cost and how long they last. */
@Component({
  selector: 'app-telemed-doctor',
  imports: [FallbackPictureDirective, IonIcon],
  template: `
    <button type="button" class="plain card" (click)="details.emit()">
      <span class="row">
        <span class="picture">
          <img appFallbackPicture="assets/telemed/noimg.svg" [src]="photo()" alt="" width="76" height="76" loading="lazy" />
          <ion-icon [icon]="videocam" />
        </span>
        <span class="grow">
          <strong dir="auto">{{ local(doctor(), 'name') }}</strong>
          <span class="speciality"
            ><img src="assets/flag/tn.svg" alt="" width="20" height="15" /><span class="soft" dir="auto">{{
              local(doctor(), 'speciality')
            }}</span></span
          >
        </span>
      </span>
      @if (bio(); as bio) {
        <span class="soft bio" dir="auto">{{ bio }}</span>
      }
      @if (isFee(doctor().price_telemed)) {
        <span
          ><span aria-hidden="true">💳 </span>{{ texts().Honororaire }} <b>{{ doctor().price_telemed }} {{ wallet().TND }}</b></span
        >
      }
      @if ((doctor().duration_telemed ?? null) !== null) {
        <span
          ><span aria-hidden="true">🕒 </span>{{ texts().Duree }} <b>{{ doctor().duration_telemed }} {{ texts().minutes }}</b></span
        >
      }
      <span class="book"><ion-icon [icon]="videocam" />{{ controls().reserver }}</span>
    </button>
  `,
  styles: `
    :host {
      display: block;
      content-visibility: auto;
      contain-intrinsic-block-size: auto 260px;
      overflow-clip-margin: 24px;
    }
    .card {
      display: flex;
      flex-direction: column;
      gap: var(--space-2);
      inline-size: 100%;
    }
    .picture {
      position: relative;
      flex: none;
    }
    .picture img {
      display: block;
      border-radius: var(--radius);
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
    .picture ion-icon {
      position: absolute;
      inset-block-start: -6px;
      inset-inline-start: -6px;
      padding: 5px;
      border: 2px solid var(--vantu-card);
      border-radius: 50%;
      background: var(--vantu-accent);
      color: #fff;
      font-size: 16px;
    }
    strong {
      display: block;
      font-size: 1.0625rem;
      line-height: 1.35;
    }
    .speciality {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    .speciality img {
      flex: none;
      border-radius: 3px;
    }
    .speciality .soft {
      min-inline-size: 0;
      overflow-wrap: anywhere;
    }
    .bio {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    .book {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-2);
      min-block-size: var(--touch);
      margin-block-start: var(--space-1);
      padding-inline: var(--space-3);
      border-radius: var(--radius-full);
      background: var(--vantu-accent);
      color: #fff;
      font-weight: 600;
      line-height: 1.25;
      text-align: center;
    }
    .book ion-icon {
      flex: none;
      font-size: 20px;
    }
  `,
})
export class TelemedDoctorComponent {
  private readonly language = inject(LanguageService);
  /**
   * Read through computed values and the template, so a new record passed to the same card
   * refreshes what it shows.
   */
  readonly doctor = input.required<DoctorListRecord>();
  /**
   * Carries no value: whoever places the card knows which doctor it stands for and binds it in the
   * handler.
   */
  readonly details = output();
  /**
   * A template reaches members of its class but not the imports of the module, so the function is
   * held here; the same goes for the icon below.
   */
  protected readonly isFee = isFee;
  protected readonly texts = texts('speciality');
  protected readonly wallet = texts('user-wallet');
  protected readonly controls = texts('controls');
  /**
   * Taken off its service and called from the template as a member of this card, so it must work
   * without the service as its "this".
   */
  protected readonly local = this.language.local;
  protected readonly videocam = videocam;
  /**
   * Follows the doctor's img. The directive in the template names a substitute picture beside it.
   */
  protected readonly photo = computed(() => doctorPicture(this.doctor().img));
  /**
   * Neither language stands in for the other: in Arabic an empty bio_ar leaves the paragraph out,
   * even if bio has text. The other text passes through titleCase, the Arabic one is shown as it
   * came. Switching the language recomputes this.
   */
  protected readonly bio = computed(() => (this.language.arabic() ? this.doctor().bio_ar : titleCase(this.doctor().bio)));
}
