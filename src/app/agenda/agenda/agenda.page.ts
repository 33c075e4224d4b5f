import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { searchOutline } from 'ionicons/icons';
import { Account } from '../../core/account.service';
import { EndpointService } from '../../core/endpoint.service';
import { PopUps } from '../../core/pop-ups.service';
import type { PatientRecord } from '../../records/agenda';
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
          <ion-button aria-label="Rechercher un patient" (click)="presentModalSearchBar($event)"><ion-icon slot="icon-only" [icon]="icon" /></ion-button>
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
})
export class AgendaPage implements PlanningHost, ViewWillEnter {
  private readonly account = inject(Account);
  private readonly actions = inject(AppointmentActions);
  private readonly editor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  protected readonly worker = inject(AgendaWorkerService);
  protected readonly doctor = inject(EndpointService).medecinData;
  /** The doctor's record could not be loaded. */
  protected readonly missing = signal(false);
  protected readonly icon = searchOutline;
  /** Whose appointments are shown alone. */
  protected readonly patient = signal<PatientRecord | null>(null);
  protected readonly EventsDataFilter = computed(() => {
    const patient = this.patient();
    return patient && daysOfPatient(this.worker.eventBydateInit(), patient);
  });

  ionViewWillEnter(): void {
    void this.doRefreshDiv();
  }

  async doRefreshDiv(): Promise<void> {
    this.missing.set(false);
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
