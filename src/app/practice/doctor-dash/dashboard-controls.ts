import { computed, inject, linkedSignal, Service } from '@angular/core';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { AgendaTaps, NewEntry } from '../../agenda/agenda/agenda-taps';
import { AgendaWorkerService } from '../../agenda/agenda-worker.service';
import { Dashboard, PaneIndex, panes } from '../../core/dashboard.service';
import { EndpointService } from '../../core/endpoint.service';
import type { AgendaMode } from '../../records/bus';

/** Which button of the bottom bar is marked; what they mean depends on the bar. */
export type BarTab = 'tab1' | 'tab2' | 'tab3' | 'tab4' | 'tab5';

const tabs: Partial<Record<PaneIndex, BarTab>> = { [panes.waitingRoom]: 'tab1', [panes.wallet]: 'tab2', [panes.consultations]: 'tab3' };

/** What the dashboard's floating buttons and bars show and do. */
@Service({ autoProvided: false })
export class DashboardControls {
  private readonly agenda = inject(AgendaTaps);
  private readonly auth = inject(EndpointService);
  private readonly dashboard = inject(Dashboard);
  private readonly display = inject(AgendaDisplay);
  private readonly worker = inject(AgendaWorkerService);

  /** Each change of the pane marks its own button. */
  readonly tab = linkedSignal<BarTab>(() => tabs[this.dashboard.index()] ?? 'tab5');
  /** The agenda is reading appointments. */
  readonly loadDataEvent = computed(() => this.worker.loading() || this.worker.loadingRange());

  /** The action button is on the screen: what it begins needs the doctor's record. */
  readonly fabShown = computed(() => this.dashboard.index() === panes.agenda && !this.display.listMode() && !!this.auth.medecinData());
  /** Its menu is open; it goes with the button. */
  readonly fabButtonOpened = linkedSignal({ source: this.fabShown, computation: () => false });

  openFabButton(): void {
    this.fabButtonOpened.update((open) => !open);
  }

  closeFromBackdrop(): void {
    this.fabButtonOpened.set(false);
  }

  fabAgendaAction(type: NewEntry): void {
    this.closeFromBackdrop();
    void this.agenda.create(type);
  }

  /** Back to the agenda, in the view that the doctor has chosen as his own. */
  async setMode(): Promise<void> {
    this.tab.set('tab5');
    this.dashboard.select(panes.agenda);
    this.display.setMode(await this.display.ownMode());
  }

  /** Today's appointments, whatever day was on show. */
  gotodayFromTab(): void {
    this.tab.set('tab4');
    this.dashboard.select(panes.agenda);
    this.display.setMode('Jour');
    this.display.showDay(this.worker.now());
  }

  /** For now: the doctor's own view stays what it is. */
  setBottomBarNoTelemed(mode: AgendaMode, tab: BarTab): void {
    this.tab.set(tab);
    this.dashboard.select(panes.agenda);
    this.display.setMode(mode);
  }
}
