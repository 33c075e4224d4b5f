import { computed, inject, Service } from '@angular/core';
import { DoctorAccount } from '../core/doctor-account.service';
import { AgendaWorkerService } from './agenda-worker.service';
import { getWorkdays, intervalDisabled, VerifConfig, workingHours } from './working-hours';

/** When the signed-in doctor works, for calendar and editor; each newly read record counts at once. */
@Service()
export class PracticeHours {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly worker = inject(AgendaWorkerService);

  readonly hours = computed(() => workingHours(this.doctorAccount.medecinData(), this.worker.loadedAt()));
  /** The doctor's record is there, with hours for this time of the year. */
  readonly calendarSetup = computed(() => VerifConfig(this.doctorAccount.medecinData(), this.worker.loadedAt()));

  /** Whether the doctor doesn't work on that day. */
  markDisabled = (day: Date): boolean => getWorkdays(this.hours(), day);
  /** Whether the doctor doesn't work in the slot that begins then. */
  intervalDisabled = (slot: Date): boolean => intervalDisabled(this.hours(), slot);
}
