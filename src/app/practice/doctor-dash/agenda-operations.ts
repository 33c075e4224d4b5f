import { inject, Service } from '@angular/core';
import { AgendaWorkerService } from '../../agenda/agenda-worker.service';
import { AppointmentActions } from '../../agenda/appointment-actions.service';
import { AppointmentEditor } from '../../agenda/appointment-editor.service';
import { solidChip } from '../../agenda/event-look';
import { PopUps } from '../../core/pop-ups.service';
import { StoreService } from '../../core/store.service';
import type { AgendaEvent } from '../../records/agenda';
import type { AgendaCommand } from '../../records/bus';
import { Dashboard, panes } from './dashboard';

/** The pop-ups of the dashboard that end in the agenda. */
@Service({ autoProvided: false })
export class AgendaOperations {
  private readonly actions = inject(AppointmentActions);
  private readonly bus = inject(StoreService);
  private readonly dashboard = inject(Dashboard);
  private readonly editor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  private readonly worker = inject(AgendaWorkerService);

  /** Finds a patient, whose appointments the agenda then shows alone. */
  async presentModalSearchBar(event: Event): Promise<void> {
    const choice = await this.popUps.popover(() => import('../../agenda/searchpage/searchpage.component').then((m) => m.SearchpageComponent), { mode: 'Agenda' }, event, 'wide').closed;
    if (choice?.action && choice.patient) this.lead({ action: 'search', patient: choice.patient });
  }

  async presentAgendaParam(event: Event): Promise<void> {
    const choice = await this.popUps.popover(() => import('../agenda-param/agenda-param.component').then((m) => m.AgendaParamComponent), {}, event, 'wide').closed;
    if (choice) this.lead({ action: choice.mode });
  }

  /** The answer shows in the agenda. */
  private lead(command: AgendaCommand): void {
    this.dashboard.select(panes.agenda);
    this.bus.DashDoctorReciver.next(command);
  }

  /** Opens the appointment that a notification names. */
  async openAppointment(id: string): Promise<void> {
    const event = await this.worker.find(id);
    if (event) await this.presentModal(event);
  }

  private async presentModal(data: AgendaEvent): Promise<void> {
    await this.editor.open({ data, superIndex: 2 }, {
      ...this.editor.workingDay(),
      CallNumber: (patient) => this.actions.CallNumber(patient),
      ViewChip: (event) => solidChip(event, this.worker.loadedAt()),
    });
  }
}
