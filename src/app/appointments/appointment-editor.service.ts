import { inject, Service } from '@angular/core';
import { DoctorAccount } from '../core/doctor-account.service';
import { PopUps } from '../core/pop-ups.service';
import { StatusMessages } from '../core/status-messages';
import type { RdvRecord } from '../records/agenda';
import { AgendaWorkerService } from './agenda-worker.service';
import type { EditorOpening, EditorResult } from './event-majr/editor-opening';

/** Opens the appointment editor over any of the practice's screens. */
@Service()
export class AppointmentEditor {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly popUps = inject(PopUps);
  private readonly statusBar = inject(StatusMessages);
  private readonly worker = inject(AgendaWorkerService);

  /** Settles when the editor has closed. After a change the agenda is read again; the host only moves to `currentDate`. */
  async open(opening: Omit<EditorOpening, 'type'>): Promise<EditorResult | undefined> {
    this.statusBar.PopUpShow.next(false);
    const result = await this.popUps.modal(() => import('./event-majr/event-majr.component').then((m) => m.EventMAJRComponent), opening)
      .closed;
    if (result?.action) {
      if (result.data) void this.popUps.success(result.data.title);
      this.worker.renew();
    }
    return result;
  }

  /** Opens an appointment that another room has read by itself; true when it was changed. */
  async manage(rdv: RdvRecord): Promise<boolean> {
    // The event takes its shape from the doctor's record, and the editor needs that too.
    if (!(await this.doctorAccount.known())) return false;
    const data = this.worker.event(rdv.id_appointment) ?? this.worker.eventOf(rdv);
    return !!data && !!(await this.open({ data }))?.action;
  }
}
