import { computed, inject, linkedSignal, Service, signal, untracked } from '@angular/core';
import { AgendaWorkerService } from '../../agenda/agenda-worker.service';
import { Session } from '../../core/session.service';
import { SideMenus } from '../../core/side-menus.service';
import { StoreService } from '../../core/store.service';
import { DeviceStore } from '../../device/store';
import { SocketGlobalService } from '../../live/socket-global.service';
import type { AgendaCommand, AgendaMode, AgendaReport } from '../../records/bus';

/** The dashboard's parts, by their numbers. */
export const panes = { agenda: 0, inbox: 1, questions: 2, statistics: 3, settings: 4, wallet: 5, consultations: 6, waitingRoom: 7 } as const;
export type PaneIndex = (typeof panes)[keyof typeof panes];

/** A visit to a pane: the next one builds it anew. */
export interface Visit {
  index: PaneIndex;
  /** What a push wants opened in the settings: once. */
  rootNotification?: string;
}

/** Which button of the bottom bar is marked; what they mean depends on the bar. */
export type BarTab = 'tab1' | 'tab2' | 'tab3' | 'tab4' | 'tab5';

export type FabAction = Extract<AgendaCommand, { action: 'multiActionFab' }>['type'];

/** What the dashboard shows, and what its floating buttons and bars do. */
@Service({ autoProvided: false })
export class Dashboard {
  private readonly auth = inject(Session);
  private readonly bus = inject(StoreService);
  private readonly device = inject(DeviceStore);
  private readonly menus = inject(SideMenus);
  private readonly socket = inject(SocketGlobalService);
  private readonly worker = inject(AgendaWorkerService);

  readonly visit = signal<Visit>({ index: panes.agenda });
  readonly index = computed(() => this.visit().index);
  readonly tab = signal<BarTab>('tab5');

  /** What the agenda shows. */
  readonly mode = signal<AgendaMode | null>(null);
  /** It is its planning list, */
  readonly listMode = signal(false);
  /** and that is scrolled away from its top. */
  readonly pulse = signal(false);
  /** The agenda is reading appointments. */
  readonly loadDataEvent = computed(() => this.worker.loading() || this.worker.loadingRange());

  /** The action button is on the screen: what it begins needs the doctor's record. */
  readonly fabShown = computed(() => this.index() === panes.agenda && !this.listMode() && !!this.auth.medecinData());
  /** Its menu is open; it goes with the button. */
  readonly fabButtonOpened = linkedSignal({ source: this.fabShown, computation: () => false });

  constructor() {
    this.socket.Current_Page_index.set(panes.agenda);
  }

  /** Shows a pane. The one on show stays as it is, unless something is to be opened in it. */
  select(index: PaneIndex, rootNotification?: string): void {
    if (index === this.index() && !rootNotification) return;
    this.visit.set({ index, rootNotification });
    if (index === panes.agenda) this.SetTabs('tab5');
    this.socket.Current_Page_index.set(index);
  }

  SetTabs(tab: BarTab): void {
    this.tab.set(tab);
  }

  /** The agenda tells what it shows. */
  readonly loadEventData = ({ listMode, pulse, index, mode }: AgendaReport): void => {
    if (mode) this.mode.set(mode);
    if (listMode !== undefined) this.listMode.set(listMode);
    if (pulse !== undefined) this.pulse.set(pulse);
    // It is called from an effect, which must not follow the panes.
    if (index !== undefined) untracked(() => this.select(index));
  };

  // ── Action button ─────────────────────────────────────────────────────────

  openFabButton(): void {
    this.fabButtonOpened.update((open) => !open);
  }

  closeFromBackdrop(): void {
    this.fabButtonOpened.set(false);
  }

  fabAgendaAction(type: FabAction): void {
    this.closeFromBackdrop();
    this.bus.DashDoctorReciver.next({ action: 'multiActionFab', type });
  }

  // ── Bottom bars ───────────────────────────────────────────────────────────

  /** Back to the agenda, in the view that the doctor has chosen as his own. */
  async setMode(): Promise<void> {
    this.SetTabs('tab5');
    this.showMode((await this.device.get('AgendaSelectedMode')) ?? 'Mois');
    this.select(panes.agenda);
  }

  gotodayFromTab(): void {
    this.SetTabs('tab4');
    this.select(panes.agenda);
    this.showMode('Jour');
  }

  setTabsBar(tab: BarTab, index: PaneIndex): void {
    this.SetTabs(tab);
    this.select(index);
  }

  setBottomBarNoTelemed(mode: AgendaMode, tab: BarTab): void {
    this.SetTabs(tab);
    this.showMode(mode);
  }

  /** For now: the doctor's own view stays what it is. */
  private showMode(selectedMode: AgendaMode): void {
    this.bus.AgendaModeReciver.next({ selectedMode, from: 'doctor-dash' });
  }

  toggleAgendaMenu(): Promise<void> {
    return this.menus.toggle('custom');
  }
}
