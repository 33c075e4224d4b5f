/*
 * Shows the head of a profile with two independent signs of availability. The dot on the picture
 * comes from the telemedicine service and tells of the doctor's presence in the app; the line
 * under the speciality comes from the record and tells of the opening of his practice. Either can
 * be absent without the other. The component only derives and displays: it starts no connection
 * and loads no hours.
 */
import { Component, computed, inject, input } from '@angular/core';
import { practiceTime } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { RemoteConfigService } from '../../core/remote-config.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import { getOpenDuration } from '../../doctors/opening-hours';
import { TelemedService } from '../../live/telemed.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';

/** Who the doctor is, and whether his practice is open. */
@Component({
  selector: 'app-identity-card',
  imports: [FallbackPictureDirective],
  template: `
    <span class="photo">
      <img appFallbackPicture="assets/telemed/noimg.svg" [src]="picture()" alt="" width="104" height="104" />
      @if (reachable() && online() !== undefined) {
        <i role="img" [class.online]="online()" [attr.aria-label]="texts()[online() ? 'enligne' : 'horsligne']"></i>
      }
    </span>
    <h1>{{ local(doctor(), 'name') }}</h1>
    <p>{{ local(doctor(), 'speciality') }}</p>
    @if (opening(); as text) {
      <span class="opening" [class.open]="open()">{{ text }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      text-align: center;
    }
    .photo {
      position: relative;
      margin-block-end: var(--space-3);
    }
    img {
      display: block;
      border: 4px solid var(--vantu-accent-soft);
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      object-fit: cover;
    }
    i {
      position: absolute;
      inset-block-end: 6px;
      inset-inline-end: 6px;
      inline-size: 20px;
      block-size: 20px;
      border: 3px solid #fff;
      border-radius: 50%;
      background: red;
    }
    i.online {
      background: #0ec254;
    }
    p {
      color: var(--vantu-accent);
      font-weight: 500;
    }
    .opening {
      margin-block-start: var(--space-2);
      padding: 4px 14px;
      border-radius: var(--radius-full);
      background: #fbeaf2;
      color: var(--vantu-expire);
      font-size: 0.875rem;
      font-weight: 600;
    }
    .opening.open {
      background: var(--vantu-success-soft);
      color: var(--vantu-success);
    }
  `,
})
export class IdentityCardComponent {
  private readonly config = inject(RemoteConfigService);
  readonly doctor = input.required<DoctorDetailsRecord>();

  protected readonly texts = texts('doc-detais');
  protected readonly openingTexts = texts('opening');
  protected readonly local = inject(LanguageService).local;
  protected readonly picture = computed(() => doctorPicture(this.doctor().imgx2));
  /** The doctor takes calls in the app, so his presence says something. */
  protected readonly reachable = computed(() => this.doctor().has_call !== 0 && !!this.config.getCurrentAppRemoteConfigStatus().call);
  /**
   * Undefined is kept apart from false: the template draws no dot for undefined, and a red one for
   * false.
   */
  protected readonly online = inject(TelemedService).isOnline;
  /**
   * String turns a missing openclose into 'undefined', which doesn't contain 'Ouvert', so the
   * practice counts as not open and nothing throws. The match is case-sensitive.
   */
  protected readonly open = computed(() => String(this.doctor().openclose).includes('Ouvert'));
  /**
   * Null takes the whole line out of the template, which differs from saying that the practice is
   * closed.
   */
  protected readonly opening = computed(() => {
    const { hours, is_active, is_online_app, pays_doc } = this.doctor();
    // Hours must be there and both flags must be 1, as a number or as text. A missing flag becomes
    // NaN and hides the line too.
    if (hours == null || Number(is_active) !== 1 || Number(is_online_app) !== 1) return null;
    // An open practice gets the fixed word, and only otherwise is a text worked out from the
    // hours, in the time of the doctor's country. With both flags 1 and openclose 'Ouvert',
    // getOpenDuration is never called.
    return this.open() ? this.openingTexts().Ouvert : getOpenDuration(hours, this.openingTexts(), practiceTime(pays_doc));
  });
}
