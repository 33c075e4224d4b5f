/*
 * Puts the date, the time and the status of an appointment in one row. Date and time both come
 * from `date_time`, and the icon tells a teleconsultation from a visit. The chip gets the bare
 * `status_id` and finds its own text and color.
 */
import { Component, computed, input } from '@angular/core';
import { calendarOutline, videocamOutline } from 'ionicons/icons';
import { shortDate } from '../../core/dates';
import { visitTime } from '../../doctors/visit-time';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { isTeleconsultation } from './appointments';
import { StatusChipComponent } from './status-chip.component';

/** When an appointment is, and how far it has come. */
@Component({
  selector: 'app-rdv-time',
  imports: [IonIcon, StatusChipComponent],
  template: `
    <span class="date"><ion-icon [icon]="video() ? icons.videocamOutline : icons.calendarOutline" />{{ when().date }}</span>
    @if (when().time; as time) {
      <strong>{{ time }}</strong>
    }
    <app-status-chip [status]="rdv().status_id" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-1) var(--space-2);
      font-size: 0.9375rem;
      font-weight: 500;
    }
    ion-icon {
      flex: none;
      color: var(--vantu-accent);
      font-size: 20px;
    }
    span {
      display: flex;
      align-items: center;
      gap: 4px;
    }
    .date {
      text-transform: capitalize;
    }
    app-status-chip {
      margin-inline-start: auto;
    }
  `,
})
export class RdvTimeComponent {
  readonly rdv = input.required<PatientRdvRecord>();
  /**
   * Held in a member because a template can reach the members of its class but not the module's
   * imports.
   */
  protected readonly icons = { calendarOutline, videocamOutline };
  protected readonly video = computed(() => isTeleconsultation(this.rdv()));
  /**
   * When visitTime() gives nothing, the template leaves out the time and its element, and the date
   * stands alone.
   */
  protected readonly when = computed(() => ({ date: shortDate(this.rdv().date_time), time: visitTime(this.rdv().date_time) }));
}
