import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { FirstScreen } from './first-screen.service';
import { personal } from './personal';
import { PopUps } from './pop-ups.service';
import { Session } from './session.service';

/** The dashboard's parts, by their numbers. */
export const panes = {
  agenda: 0,
  inbox: 1,
  questions: 2,
  statistics: 3,
  settings: 4,
  wallet: 5,
  consultations: 6,
  waitingRoom: 7,
} as const;
export type PaneIndex = (typeof panes)[keyof typeof panes];

/** What menus, messages and addresses call them. */
const names = new Map<string, PaneIndex>([
  ['/doctor-dash', panes.agenda],
  ['/inbox', panes.inbox],
  ['/questions', panes.questions],
  ['/statistique', panes.statistics],
  ['/parametre', panes.settings],
  ['doctor-room', panes.waitingRoom],
]);
export const paneOf = (name: string): PaneIndex | undefined => names.get(name);

/** A visit to a pane: the next one builds it anew. */
export interface Visit {
  index: PaneIndex;
  /** What a push wants opened in the settings: once. */
  rootNotification?: string;
}

const address = '/doctor-dash';

/** The home of doctors and their secretaries: which of its parts is on show, and the way there from any other screen. */
@Service()
export class Dashboard {
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);

  readonly visit = personal<Visit>(() => ({ index: panes.agenda }));
  readonly index = computed(() => this.visit().index);

  /** Shows a pane. The one on show stays as it is, unless something is to be opened in it. */
  select(index: PaneIndex, rootNotification?: string): void {
    if (index !== this.index() || rootNotification) this.visit.set({ index, rootNotification });
  }

  /** Leads to a pane, from wherever somebody stands. False for those who have no dashboard, and while its access code isn't given. */
  async open(index: PaneIndex, rootNotification?: string): Promise<boolean> {
    this.select(index, rootNotification);
    if (this.router.url === address && !this.router.currentNavigation()) this.firstScreen.shownAgain.next(address);
    else await this.navigation.navigateRoot(address);
    return !!this.auth.isAuthenticatedMedecin() && this.popUps.free;
  }
}
