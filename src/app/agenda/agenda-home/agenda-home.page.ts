/*
 * Wraps the agenda in a toolbar and a + button, and turns taps, route parameters and the search's
 * choice into work for others. Most of it becomes a command on the DashDoctorReciver channel,
 * which AgendaCommands empties and carries out; the bell and two of the notification paths act
 * directly instead. The agenda itself is drawn once the stored view has been read from the device,
 * so a command may well be sent before anything listens, and it waits in the channel until then.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, ParamMap } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { notificationsOutline, searchOutline } from 'ionicons/icons';
import { RealtimeChatService } from '../../chat/realtime-chat.service';
import { EndpointService } from '../../core/endpoint.service';
import { readJson } from '../../core/form';
import { PopUps } from '../../core/pop-ups.service';
import { StoreService } from '../../core/store.service';
import { DeviceStore } from '../../device/store';
import { DoctorNotifications } from '../../notifications/doctor-notifications.service';
import type { AgendaMode } from '../../records/bus';
import type { DoctorNotificationRecord } from '../../records/notification';
import { AgendaPage } from '../agenda/agenda.page';
import { AgendaWorkerService } from '../agenda-worker.service';
import { AppointmentEditor } from '../appointment-editor.service';
import type { ConsultKind } from '../event-majr/editor-opening';
import { NewAppointmentComponent } from './new-appointment.component';

/** The home of doctors and secretaries until their dashboard is there: the agenda, with bell, search and + around it. */
@Component({
  selector: 'app-agenda-home',
  imports: [AgendaPage, IonButton, IonButtons, IonHeader, IonIcon, IonMenuButton, IonTitle, IonToolbar, NewAppointmentComponent],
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
    @if (mode(); as mode) { <app-agenda [AgendaSelectedMode]="mode" /> }
    @if (doctor(); as doctor) { <app-new-appointment [video]="doctor.has_telemed === 1" (create)="create($event)" /> }
  `,
  styles: `
    app-agenda { flex: 1; min-block-size: 0 }
    .bell i { position: absolute; inset-block-start: 2px; inset-inline-end: 2px; inline-size: 10px; block-size: 10px; border-radius: 50%; background: var(--vantu-danger) }
  `,
})
export class AgendaHomePage {
  private readonly auth = inject(EndpointService);
  private readonly bus = inject(StoreService);
  private readonly editor = inject(AppointmentEditor);
  private readonly popUps = inject(PopUps);
  private readonly worker = inject(AgendaWorkerService);
  protected readonly notifications = inject(DoctorNotifications);
  /**
   * The + button needs this account: it is absent while the value is empty, and offers the video
   * choice if has_telemed is exactly 1.
   */
  protected readonly doctor = this.auth.medecinData;
  protected readonly icons = { notificationsOutline, searchOutline };
  /**
   * Null means that the stored view isn't known yet, and the template draws no agenda until it is.
   */
  protected readonly mode = signal<AgendaMode | null>(null);

  constructor() {
    // The account is read once, when the page is made; a later change of account doesn't reach
    // this call.
    inject(RealtimeChatService).initChannel(this.auth.medecin()?.data.id_login ?? '');
    // With nothing stored the month is shown. Any other stored word is passed on as it stands.
    void inject(DeviceStore).get('AgendaSelectedMode').then((mode) => this.mode.set(mode ?? 'Mois'));
    // Both inject and takeUntilDestroyed need the constructor's injection context, so this can't
    // move to a later hook. The parameters arrive at once and again whenever they change while the
    // page stays. The runs of follow aren't awaited, so two may overlap.
    inject(ActivatedRoute).queryParamMap.pipe(takeUntilDestroyed()).subscribe((params) => void this.follow(params));
  }

  /** What a push or a notification leads to. */
  private async follow(params: ParamMap): Promise<void> {
    // A parameter that the address lacks is null, and then none of the paths below matches.
    const [path, data, mode] = ['path', 'data', 'mode'].map((name) => params.get(name));
    if (path === '/notifications') await this.notifications.open();
    // The data travels on as text, and AgendaNotice parses it. There the mode 'background' counts
    // as a tap and leads to the day or the appointment; any other mode just shows the banner and
    // reloads.
    if (path === '/agenda' && data) this.bus.DashDoctorReciver.next({ action: 'NotificatiosListner', from: path, params: { mode, path, data } });
    if (path !== '/open_notification') return;
    // Data without a calendar gives undefined here, and the next step then skips the search.
    const id = readJson<Partial<DoctorNotificationRecord>>(data)?.calendar?.id_app;
    const event = id && (await this.worker.find(id));
    // An appointment that can't be found opens nothing.
    if (event) await this.editor.open({ data: event, superIndex: 2 }, this.editor.workingDay());
  }

  protected create(kind: ConsultKind): void {
    // The word must match the one AgendaCommands compares with, 'Téleconsultation', which is
    // spelled differently from the button's label. So 'video' opens the editor with the video
    // type, and 'personne' opens it without one.
    this.bus.DashDoctorReciver.next({ action: 'multiActionFab', type: kind === 'video' ? 'Téleconsultation' : 'Consultation' });
  }

  protected async presentModalSearchBar(event: Event): Promise<void> {
    // The search panel's code is loaded on demand. The method then waits until the popover has
    // closed.
    const choice = await this.popUps.popover(() => import('../searchpage/searchpage.component').then((m) => m.SearchpageComponent), { mode: 'Agenda' }, event, 'wide').closed;
    // Closing the panel without an action and a patient leaves the agenda as it was.
    if (choice?.action && choice.patient) this.bus.DashDoctorReciver.next({ action: 'search', patient: choice.patient });
  }
}
