import { computed, inject, linkedSignal, Service } from '@angular/core';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { AgendaTaps, NewEntry } from '../../agenda/agenda/agenda-taps';
import { AgendaWorkerService } from '../../appointments/agenda-worker.service';
import { Dashboard, panes } from '../../core/dashboard.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import type { AgendaMode } from '../../records/agenda';

/** What the dashboard's floating buttons and bars show and do. */
@Service({ autoProvided: false })
export class DashboardControls {
  private readonly taps = inject(AgendaTaps);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly dashboard = inject(Dashboard);
  private readonly display = inject(AgendaDisplay);
  private readonly worker = inject(AgendaWorkerService);

  /** The button that leads to today is marked, until another pane shows. */
  readonly today = linkedSignal({ source: this.dashboard.index, computation: () => false });
  /** The agenda is reading appointments. */
  readonly loadDataEvent = this.worker.busy;

  /** The action button is on the screen: what it begins needs the doctor's record. */
  readonly fabShown = computed(
    () => this.dashboard.index() === panes.agenda && !this.display.listMode() && !!this.doctorAccount.medecinData(),
  );
  /** The action button's menu is open; it closes when the button goes. */
  readonly fabButtonOpened = linkedSignal({ source: this.fabShown, computation: () => false });

  openFabButton(): void {
    this.fabButtonOpened.set(true);
    // On its way before something has been chosen: the agenda doesn't show again in between.
    import('../../appointments/event-majr/event-majr.component').catch(() => undefined);
  }

  closeFromBackdrop(): void {
    this.fabButtonOpened.set(false);
  }

  fabAgendaAction(type: NewEntry): void {
    this.closeFromBackdrop();
    void this.taps.create(type);
  }

  /** Back to the agenda, in the view that the doctor has chosen as his own. */
  async setMode(): Promise<void> {
    this.today.set(false);
    this.dashboard.select(panes.agenda);
    this.display.setMode(await this.display.ownMode());
  }

  /** Today's appointments, whatever day was on show. */
  gotodayFromTab(): void {
    this.today.set(true);
    this.dashboard.select(panes.agenda);
    this.display.showDay(this.worker.now());
  }

  /** Another view of the agenda for now: the one that the doctor has chosen as his own stays stored. */
  setBottomBarNoTelemed(mode: AgendaMode): void {
    this.dashboard.select(panes.agenda);
    this.display.setMode(mode);
  }
}
