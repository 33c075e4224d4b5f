/*
 * Turns one search record and a country into the values that a list card's template shows. Each
 * value is a computed signal over the two required inputs, so it follows when the list passes in
 * another record. Whether the practice is open comes from the record itself, and the weekly hours
 * are only worked out for the text of one that isn't.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { practiceTime } from '../core/dates';
import { LanguageService, texts } from '../core/language.service';
import type { DoctorListRecord } from '../records/doctor-search';
import { FallbackPictureDirective } from '../ui/pictures/fallback-picture.directive';
import { doctorPicture } from './doctor-picture';
import { doctorPlace } from './doctor-place';
import { getOpenDuration } from './opening-hours';

/** One doctor of the list: who, where, how far, when open, and the way to a booking. */
@Component({
  selector: 'app-doctor-card',
  imports: [FallbackPictureDirective],
  templateUrl: './doctor-card.component.html',
  styleUrl: './doctor-card.component.css',
})
export class DoctorCardComponent {
  readonly doctor = input.required<DoctorListRecord>();
  readonly country = input.required<string>();
  /** The profile is wanted: its presentation (0) or its free times (1). */
  readonly details = output<0 | 1>();

  protected readonly texts = texts('user-doc');
  protected readonly openingTexts = texts('opening');
  private readonly language = inject(LanguageService);
  protected readonly local = this.language.local;
  protected readonly arabic = this.language.arabic;

  protected readonly photo = computed(() => doctorPicture(this.doctor().img));
  protected readonly flag = computed(() => `assets/flag/${this.country()}.svg`);
  protected readonly address = computed(() => doctorPlace(this.doctor(), this.language));
  protected readonly telemed = computed(() => Number(this.doctor().has_telemed) === 1);
  /**
   * A record without this field gives "undefined", which counts as not open.
   */
  protected readonly open = computed(() => String(this.doctor().openclose).includes('Ouvert'));
  protected readonly opening = computed(() => {
    const { hours, openclose } = this.doctor();
    if (hours == null || openclose == null) return null;
    // The practice's own clock counts, by its country, not the phone's: at 07:00 there, hours from
    // 08:00 give "opens in an hour".
    return this.open() ? this.openingTexts().Ouvert : getOpenDuration(hours, this.openingTexts(), practiceTime(this.country()));
  });
  protected readonly bookable = computed(() => {
    const { hours, is_pro, is_online_app } = this.doctor();
    // The number 1 and the text "1" both switch online booking on, but is_pro has to be the
    // number.
    return hours != null && is_pro === 1 && Number(is_online_app) === 1;
  });
}
