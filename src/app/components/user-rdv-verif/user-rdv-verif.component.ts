import { Component, input } from '@angular/core';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { MotifRecord } from '../../records/motif';

/** Books with the code that the patient received. Its inputs are the members of a stored booking. */
@Component({
  selector: 'app-user-rdv-verif',
  template: `{{ doctor().name }} {{ date() }} {{ time() }}`,
})
export class UserRdvVerifComponent {
  /** "DD-MM-YYYY". */
  readonly date = input.required<string>();
  readonly time = input.required<string>();
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly phone = input('');
  readonly email = input('');
  readonly name = input('');
  readonly tun = input(true);
  readonly telemed = input(0);
  readonly motif = input<MotifRecord | null>(null);
  readonly verif = input<unknown>();
  readonly for = input<null>(null);
}
