import { Component, input } from '@angular/core';
import type { DoctorDetailsRecord } from '../../records/doctor-details';

/** Collects what a booking needs and has a code sent to the patient. */
@Component({
  selector: 'app-user-rdv-infodv-patient',
  template: `{{ doctor().name }} {{ time() }}`,
})
export class UserRdvInfodvPatientComponent {
  /** Only its calendar day counts. */
  readonly date = input.required<Date>();
  readonly time = input.required<string>();
  readonly doctor = input.required<DoctorDetailsRecord>();
  /** Set when a booking is taken up again: the doctor's card then opens his profile. */
  readonly parent = input<unknown>(null);
  /** 1: a teleconsultation. */
  readonly type = input<number | null>();
}
