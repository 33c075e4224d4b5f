import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { calendarOutline, timeOutline, videocamOutline } from 'ionicons/icons';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { visitTime } from '../../doctors/visit-time';
import { isTeleconsultation } from './appointments';
import { shortDate } from '../../core/dates';

/** When an appointment is. */
@Component({
  selector: 'app-rdv-time',
  imports: [IonIcon],
  template: `
    <ion-icon [icon]="video() ? icons.videocamOutline : icons.calendarOutline" aria-hidden="true" /><span class="date">{{ when().date }}</span>
    @if (when().time; as time) { <ion-icon [icon]="icons.timeOutline" aria-hidden="true" /><span>{{ time }}</span> }
  `,
  styles: `
    :host { display: flex; align-items: center; gap: 6px; font-weight: 500 }
    ion-icon { flex: none; color: var(--vantu-accent); font-size: 20px }
    span { white-space: nowrap }
    .date { margin-inline-end: var(--space-2); text-transform: capitalize }
  `,
})
export class RdvTimeComponent {
  readonly rdv = input.required<PatientRdvRecord>();
  protected readonly icons = { calendarOutline, timeOutline, videocamOutline };
  protected readonly video = computed(() => isTeleconsultation(this.rdv()));
  protected readonly when = computed(() => ({ date: shortDate(this.rdv().date_time), time: visitTime(this.rdv().date_time) }));
}
