/*
 * Turns one doctor's record into the values its template shows, each derived on its own, so that a
 * new record or another language brings them up to date. It loads and changes nothing; a tapped
 * photo goes out as a number for the parent to act on.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { LanguageService, texts } from '../../core/language.service';
import { readSchedule } from '../../doctors/opening-hours';
import { OpeningHoursComponent } from '../../doctors/opening-hours/opening-hours.component';
import { parseToArray } from '../../doctors/opening-hours/opening-hours-row';
import { PracticeMapComponent } from '../../doctors/practice-map.component';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { languagesOf, photosOf } from './profile';

/** What a doctor tells of himself and of his practice. */
@Component({
  selector: 'app-presentation-tab',
  imports: [OpeningHoursComponent, PracticeMapComponent],
  templateUrl: './presentation-tab.component.html',
  styleUrl: './presentation-tab.component.css',
})
export class PresentationTabComponent {
  readonly doctor = input.required<DoctorDetailsRecord>();
  /** A photo was tapped. */
  readonly view = output<number>();

  protected readonly texts = texts('doc-detais');
  protected readonly labels = texts('labels');
  protected readonly local = inject(LanguageService).local;
  protected readonly langues = computed(() => languagesOf(this.doctor().languages));
  /**
   * ProfileActions.view builds its pictures with the same photosOf, so an index into this list
   * fits there too. Filtering or sorting in one place only would open the wrong photo.
   */
  protected readonly photos = computed(() => photosOf(this.doctor().photos));
  /**
   * A record without method gives undefined, which !! makes false. A method holding both 'ES' and
   * 'CQ' sets esp and cheq alike.
   */
  protected readonly esp = computed(() => !!this.doctor().method?.includes('ES'));
  protected readonly cheq = computed(() => !!this.doctor().method?.includes('CQ'));
  protected readonly cnam = computed(() => Number(this.doctor().cnam) === 1);
  /**
   * The Arabic field is named because bio_ar isn't simply bioall with _ar added.
   */
  protected readonly biography = computed(() => this.local(this.doctor(), 'bioall', 'bio_ar'));
  protected readonly address = computed(() => this.local(this.doctor(), 'location', 'address_ar'));
  /**
   * Reading texts() in here makes the rows follow a change of language as well as of hours.
   */
  protected readonly hours = computed(() => parseToArray(readSchedule(this.doctor().hours), this.texts()));
}
