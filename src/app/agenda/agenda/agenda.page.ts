import { Component, computed, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { notificationsOutline, searchOutline } from 'ionicons/icons';
import { RealtimeChatService } from '../../chat/realtime-chat.service';
import { Account } from '../../core/account.service';
import { EndpointService } from '../../core/endpoint.service';
import { readJson } from '../../core/form';
import { PopUps } from '../../core/pop-ups.service';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import type { PatientRecord } from '../../records/agenda';
import type { DoctorNotificationRecord } from '../../records/notification';
import { LoadFailedComponent } from '../../ui/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/skeleton-list/skeleton-list.component';
import { AgendaWorkerService } from '../agenda-worker.service';
import { AppointmentActions } from '../appointment-actions.service';
import { AppointmentEditor } from '../appointment-editor.service';
import { daysOfPatient } from '../day-filters';
import type { ConsultKind, EditorData } from '../event-majr/editor-opening';
import { ListrdvComponent, PlanningHost } from '../listrdv/listrdv.component';
import { NewAppointmentComponent } from './new-appointment.component';

/** The practice's agenda, as a planning list. */
@Component({
  selector: 'app-agenda',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonMenuButton, IonTitle, IonToolbar, ListrdvComponent, LoadFailedComponent, NewAppointmentComponent, SkeletonListComponent],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-menu-button menu="principal" aria-label="Menu" /></ion-buttons>
        <ion-title>Agenda</ion-title>
        <ion-buttons slot="end">
          <ion-button class="bell" aria-label="Notifications" (click)="notifications.open()">
            <ion-icon slot="icon-only" [icon]="icons.notificationsOutline" />
            @if (notifications.unseen()) { <i></i> }
          </ion-button>
          <ion-button aria-label="Rechercher un patient" (click)="presentModalSearchBar($event)"><ion-icon slot="icon-only" [icon]="icons.searchOutline" /></ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    @if (worker.loaded() && doctor()) {
      <app-listrdv
        [eventBydate]="worker.eventBydateInit()" [EventsDataEnCours]="worker.EventsDataEnCours()" [data]="EventsDataFilter()" [parent]="this" (left)="patient.set(null)" />
    } @else {
      <ion-content>
        <div class="column">@if (worker.failed() || missing()) { <app-load-failed (again)="doRefreshDiv()" /> } @else { <app-skeleton-list [rows]="6" /> }</div>
      </ion-content>
    }
    @if (worker.loaded() && doctor(); as doctor) { <app-new-appointment [video]="doctor.has_telemed === 1" (create)="create($event)" /> }
  `,
  styles: `.bell i { position: absolute; inset-block-start: 2px; inset-inline-end: 2px; inline-size: 10px; block-size: 10px; border-radius: 50%; background: var(--vantu-danger) }`,
})
export class AgendaPage implements PlanningHost, ViewWillEnter {
  private readonly account = inject(Account);
  private readonly actions = inject(AppointmentActions);
  private readonly editor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  protected readonly notifications = inject(DoctorNotifications);
  protected readonly worker = inject(AgendaWorkerService);
  private readonly auth = inject(EndpointService);
  private readonly chat = inject(RealtimeChatService);
  protected readonly doctor = this.auth.medecinData;
  /** The doctor's record could not be loaded. */
  protected readonly missing = signal(false);
  protected readonly icons = { notificationsOutline, searchOutline };
  /** Whose appointments are shown alone. */
  protected readonly patient = signal<PatientRecord | null>(null);
  protected readonly EventsDataFilter = computed(() => {
    const patient = this.patient();
    return patient && daysOfPatient(this.worker.eventBydateInit(), patient);
  });

  /** The appointment that a notification led to, until it is there. */
  private readonly asked = signal<string | null>(null);

  constructor() {
    inject(ActivatedRoute).queryParamMap.pipe(takeUntilDestroyed()).subscribe((params) => {
      const path = params.get('path');
      if (path === '/notifications') void this.notifications.open();
      if (path === '/open_notification') this.ask(readJson<Partial<DoctorNotificationRecord>>(params.get('data'))?.calendar?.id_app);
    });
    effect(() => {
      const id = this.asked();
      const event = id && this.worker.event(id);
      if (!id || (!event && this.worker.loading())) return;
      this.asked.set(null);
      if (event) void this.presentModal(event);
    });
  }

  /** An appointment made since the last load is there after the next one. */
  private ask(id?: string): void {
    if (!id) return;
    if (!this.worker.event(id)) void this.worker.getAllEventInit();
    this.asked.set(id);
  }

  ionViewWillEnter(): void {
    this.chat.initChannel(this.auth.medecin()?.data.id_login ?? '');
    void this.doRefreshDiv();
  }

  async doRefreshDiv(): Promise<void> {
    this.missing.set(false);
    void this.notifications.load();
    await this.worker.getAllEventInit();
    // The doctor's record has mostly come meanwhile: it is asked for when the session opens.
    this.missing.set(!(await this.account.known()));
  }

  /** Opens the editor on an appointment, or for a new one. */
  async presentModal(data: EditorData): Promise<void> {
    await this.editor.open({ data, typeConsult: 'disabled' in data ? data.type : undefined, superIndex: 'disabled' in data ? 0 : 2 }, { ...this.editor.workingDay() });
  }

  /** The time is chosen in the editor. */
  protected create(type: ConsultKind): void {
    void this.presentModal({ disabled: false, type });
  }

  Confirmer(id: string): Promise<void> {
    return this.actions.Confirmer(id);
  }

  CallNumber(patient: PatientRecord): Promise<void> {
    return this.actions.CallNumber(patient);
  }

  protected async presentModalSearchBar(event: Event): Promise<void> {
    const choice = await this.popUps.popover(() => import('../searchpage/searchpage.component').then((m) => m.SearchpageComponent), { mode: 'Agenda' }, event, 'wide').closed;
    if (choice?.action) this.patient.set(choice.patient);
  }
}
