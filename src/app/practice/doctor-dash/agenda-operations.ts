/*
 * Runs the dashboard's pop-ups and passes what they yield to the agenda. The two choosers wait for
 * their popover to close, then publish the choice on `DashDoctorReciver`; whoever listens there
 * does the rest. An appointment goes another way: its id is looked up through the worker, and the
 * event found is opened in the editor.
 */
import { inject, Service } from '@angular/core';
import { AgendaWorkerService } from '../../agenda/agenda-worker.service';
import { AppointmentActions } from '../../agenda/appointment-actions.service';
import { AppointmentEditor } from '../../agenda/appointment-editor.service';
import { chipLook } from '../../agenda/event-look';
import { PopUps } from '../../core/pop-ups.service';
import { StoreService } from '../../core/store.service';
import type { AgendaEvent } from '../../records/agenda';

/** The pop-ups of the dashboard that end in the agenda. */
@Service({ autoProvided: false })
export class AgendaOperations {
  private readonly actions = inject(AppointmentActions);
  private readonly bus = inject(StoreService);
  private readonly editor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  private readonly worker = inject(AgendaWorkerService);

  /** Finds a patient, whose appointments the agenda then shows alone. */
  async presentModalSearchBar(event: Event): Promise<void> {
    const choice = await this.popUps.popover(() => import('../../agenda/searchpage/searchpage.component').then((m) => m.SearchpageComponent), { mode: 'Agenda' }, event, 'wide').closed;
    // Closing without a choice gives nothing to read, and then no message goes out. An action
    // without a patient is dropped as well.
    if (choice?.action && choice.patient) this.bus.DashDoctorReciver.next({ action: 'search', patient: choice.patient });
  }

  async presentAgendaParam(event: Event): Promise<void> {
    const choice = await this.popUps.popover(() => import('../agenda-param/agenda-param.component').then((m) => m.AgendaParamComponent), {}, event, 'wide').closed;
    // `choice.action` only decides whether anything is sent; the message's own `action` is filled
    // from `choice.mode`.
    if (choice?.action) this.bus.DashDoctorReciver.next({ action: choice.mode });
  }

  /** Opens the appointment that a notification names. */
  async openAppointment(id: string): Promise<void> {
    const event = await this.worker.find(id);
    // An id that finds no event opens nothing.
    if (event) await this.presentModal(event);
  }

  private async presentModal(data: AgendaEvent): Promise<void> {
    await this.editor.open({ data, superIndex: 2 }, {
      ...this.editor.workingDay(),
      // These callbacks follow the spread, so they win over entries of the same name from
      // `workingDay()`.
      CallNumber: (patient) => this.actions.CallNumber(patient),
      ViewChip: (event) => chipLook(event, this.worker.loadedAt(), true),
    });
  }
}
