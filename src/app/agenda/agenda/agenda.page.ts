import { NgTemplateOutlet } from '@angular/common';
import { Component, effect, inject, input, OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Session } from '../../core/session.service';
import type { AgendaMode, AgendaReport } from '../../records/bus';
import { LoadFailedComponent } from '../../ui/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/skeleton-list/skeleton-list.component';
import { AgendaCalendarComponent } from '../agenda-calendar/agenda-calendar.component';
import { AgendaHeaderComponent } from '../agenda-header/agenda-header.component';
import { AgendaWorkerService } from '../agenda-worker.service';
import { ConfigScheduleComponent } from '../config-schedule/config-schedule.component';
import { ListrdvComponent, type PlanningHost } from '../listrdv/listrdv.component';
import { PracticeHours } from '../practice-hours.service';
import { AgendaCommands } from './agenda-commands';
import { AgendaDisplay } from './agenda-display';
import { AgendaNotice } from './agenda-notice';
import { AgendaStart } from './agenda-start';
import { AgendaTaps } from './agenda-taps';

/**
 * The practice's appointments: a calendar of months, weeks and days, or the planning list. Its pieces share `AgendaDisplay`
 * (what is on show) and `AgendaTaps` (what taps do).
 */
@Component({
  selector: 'app-agenda',
  imports: [AgendaCalendarComponent, AgendaHeaderComponent, ConfigScheduleComponent, IonContent, ListrdvComponent, LoadFailedComponent, NgTemplateOutlet, SkeletonListComponent],
  providers: [AgendaCommands, AgendaDisplay, AgendaNotice, AgendaStart, AgendaTaps],
  templateUrl: './agenda.page.html',
  styleUrl: './agenda.page.css',
  host: { dir: 'ltr', lang: 'fr', '(document:visibilitychange)': 'comeBack()', '(window:focus)': 'comeBack()' },
})
export class AgendaPage implements OnInit, PlanningHost {
  private readonly auth = inject(Session);
  private readonly commands = inject(AgendaCommands);
  protected readonly display = inject(AgendaDisplay);
  protected readonly practice = inject(PracticeHours);
  protected readonly start = inject(AgendaStart);
  protected readonly taps = inject(AgendaTaps);
  protected readonly worker = inject(AgendaWorkerService);
  protected readonly doctor = this.auth.medecinData;

  /** The view to begin with. */
  readonly AgendaSelectedMode = input<AgendaMode>('Mois');
  /** The dashboard around the agenda hears what concerns it. */
  readonly LoadEventData = input<(report: AgendaReport) => void>();

  readonly presentModal = this.taps.presentModal.bind(this.taps);
  readonly Confirmer = this.taps.Confirmer.bind(this.taps);
  readonly CallNumber = this.taps.CallNumber.bind(this.taps);

  constructor() {
    effect(() => this.LoadEventData()?.({ listMode: this.display.listMode(), pulse: this.display.pulse(), mode: this.display.AgendaSelectedMode() }));
    effect(() => this.commands.led() && this.LoadEventData()?.({ index: 0 }));
  }

  ngOnInit(): void {
    this.display.setMode(this.AgendaSelectedMode());
    // On its way together with the appointments. The calendar comes with the practice's home.
    if (this.display.listMode()) import('../listrdv/listrdv.component').catch(() => undefined);
    // After the view, which a command may change.
    this.commands.listen();
    void this.start.loadAgendaConfig();
  }

  /** In a browser: a part of the app that didn't come is asked for again only by a new start. */
  protected restart(): void {
    location.reload();
  }

  /** A window that nobody has closed over night was visible all the time: it only gets the focus back. */
  protected comeBack(): void {
    if (!document.hidden) this.display.comeBack();
  }

  doRefreshDiv(): Promise<unknown> {
    return this.doctor() ? this.worker.getAllEventInit() : this.start.getDetailsMedecin();
  }
}
