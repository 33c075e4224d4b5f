/*
 * Draws a two-row notice from a doctor's record and a substitute's: the first row names both
 * people, the second gives the period. Both records come in as required inputs, so whoever shows
 * the notice must already know that there is a substitute; nothing here checks the dates against
 * today.
 */
import { Component, computed, inject, input } from '@angular/core';
import { alertCircleOutline, calendarOutline } from 'ionicons/icons';
import { shortDay } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import type { DoctorDetailsRecord, SubstituteRecord } from '../../records/doctor-details';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** Tells that somebody else receives in a doctor's place, and when. */
@Component({
  selector: 'app-substitute-notice',
  imports: [IonIcon],
  template: `
    <p class="row">
      <ion-icon [icon]="icons.alertCircleOutline" />
      <span
        >{{ texts().theDoc }} <b>{{ local(substitute(), 'name') }}</b> {{ texts().changedBy }} <b>{{ local(doctor(), 'name') }}</b></span
      >
    </p>
    <p class="row"
      ><ion-icon [icon]="icons.calendarOutline" /><span class="dates">{{ period() }}</span></p
    >
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-3) var(--space-4);
      border-radius: var(--radius);
      background: var(--vantu-warning-soft);
    }
    ion-icon {
      flex: none;
      color: var(--vantu-warning);
      font-size: 20px;
    }
    .dates {
      text-transform: capitalize;
    }
  `,
})
export class SubstituteNoticeComponent {
  /**
   * Taken off its service as a bare function, so it has to work without the service as its `this`.
   */
  protected readonly local = inject(LanguageService).local;
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly substitute = input.required<SubstituteRecord>();
  protected readonly texts = texts('doc-detais');
  protected readonly icons = { alertCircleOutline, calendarOutline };
  /**
   * Worked out anew when the substitute changes. Both days are written out even when they are the
   * same.
   */
  protected readonly period = computed(() => {
    const { start_date, end_date } = this.substitute();
    return `${shortDay(start_date)} - ${shortDay(end_date)}`;
  });
}
