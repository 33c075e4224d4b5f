import { Component, computed, DestroyRef, inject, Injector, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { distinctUntilChanged, map } from 'rxjs';
import { AgendaPage } from '../../agenda/agenda/agenda.page';
import { AgendaDisplay } from '../../agenda/agenda/agenda-display';
import { RealtimeChatService } from '../../chat/realtime-chat.service';
import { AnalyticsService } from '../../core/analytics.service';
import { Dashboard, paneOf, panes } from '../../core/dashboard.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { FirstDrawing } from '../../core/first-drawing.service';
import { listOf } from '../../core/form';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { VersionCheck } from '../../core/version-check.service';
import { BackButton } from '../../device/back-button';
import { DeviceStore } from '../../device/store';
import type { HeldConsultation } from '../../records/teleconsult';
import { ActionButtonComponent } from './action-button.component';
import { DashboardControls } from './dashboard-controls';
import { DashboardHeaderComponent } from './dashboard-header.component';
import { DashboardTabsComponent } from './dashboard-tabs.component';
import { ModeBarComponent } from './mode-bar.component';
import { PaneComponent } from './pane.component';
import { pageOf } from './panes';
import { TelemedBarComponent } from './telemed-bar.component';

/** The agenda lies in the dashboard's file: a second file would slow down a practice's start. */
export { AgendaPage };

/** The home of doctors and their secretaries: the agenda, and their other pages beside it. */
@Component({
  selector: 'app-doctor-dash',
  imports: [
    ActionButtonComponent,
    AgendaPage,
    DashboardHeaderComponent,
    DashboardTabsComponent,
    ModeBarComponent,
    PaneComponent,
    TelemedBarComponent,
  ],
  providers: [DashboardControls],
  templateUrl: './doctor-dash.page.html',
  styleUrl: './doctor-dash.page.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorDashPage {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly injector = inject(Injector);
  protected readonly firstDrawing = inject(FirstDrawing);
  private readonly popUps = inject(PopUps);
  protected readonly doctorAccount = inject(DoctorAccount);
  protected readonly controls = inject(DashboardControls);
  protected readonly dashboard = inject(Dashboard);
  protected readonly display = inject(AgendaDisplay);

  protected readonly session = this.auth.medecin;
  protected readonly secretary = this.auth.isSecretary;
  /** No access code is set, or it has been given. Undefined until the phone has said whether there is one. */
  protected readonly unlocked = signal<boolean | undefined>(undefined);
  /** The agenda lives as long as the dashboard; the pages of the other panes are built at each visit. */
  protected readonly others = computed(() =>
    this.dashboard.index() === panes.agenda || !this.unlocked() ? [] : [pageOf(this.dashboard.visit())],
  );
  /** The planning list is on show: it lies beneath the bottom bar, which goes while the list is scrolled down. */
  protected readonly planning = computed(() => this.dashboard.index() === panes.agenda && this.display.listMode());
  protected readonly barPlace = computed(() => this.dashboard.index() === panes.agenda || this.dashboard.index() > panes.settings);
  protected readonly barShown = computed(() => this.firstDrawing.isDone() && !!this.doctorAccount.medecinData());

  constructor() {
    inject(AnalyticsService).trackViewSegment();
    void inject(VersionCheck).getVersion();
    inject(RealtimeChatService).initChannel(this.session()?.data.id_login ?? '');
    this.popUps.holdBack(this.showLock());
    void this.firstDrawing.done.then(() => this.resume());
    // An address can name a pane. The router tells it again when another page over this one has gone.
    inject(ActivatedRoute)
      .queryParamMap.pipe(
        map((query) => paneOf(query.get('path') ?? '')),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((part) => part !== undefined && this.dashboard.select(part));

    inject(BackButton).onPage('step', () => this.stepBack());
    inject(DestroyRef).onDestroy(() => this.dashboard.select(panes.agenda));
  }

  private stepBack(): void {
    if (this.dashboard.index() === panes.agenda) this.display.back();
    else this.dashboard.select(panes.agenda);
  }

  /** The app was closed, or the session ended, while a consultation left something to be said: its services go on by themselves. */
  private async resume(): Promise<void> {
    const [call, held] = await Promise.all([this.device.get('live-call'), this.device.get('held-consultations')]);
    if (call || listOf<HeldConsultation>(held).some(({ asks }) => asks))
      this.injector.get((await import('../../consultation/doctor-calls.service')).DoctorCalls);
    const documents = await this.device.get('sent-documents');
    if (documents?.length) this.injector.get((await import('../../consultation/document-post.service')).DocumentPost);
  }

  /** With an access code nothing can be read or opened before it has been given. */
  private async showLock(): Promise<boolean> {
    const known = this.device.live('code')();
    const free = (known === undefined ? await this.device.get('code') : known) === null;
    this.unlocked.set(free);
    const open =
      free
      || !!(await this.popUps.modal(
        () => import('../../account/security-code/security-code.component').then((m) => m.SecurityCodeComponent),
        {},
        { lock: true },
      ).closed);
    this.unlocked.set(open);
    return open;
  }
}
