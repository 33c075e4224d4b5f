import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarOutline, hourglassOutline, lockClosedOutline } from 'ionicons/icons';
import { filter, merge, skip } from 'rxjs';
import { BookingDrafts } from '../../booking/booking-draft.service';
import { RdvNonConfirmComponent } from '../../booking/rdv-non-confirm/rdv-non-confirm.component';
import { changes } from '../../core/changes';
import { dashDate, practiceTime } from '../../core/dates';
import { FirstScreen } from '../../core/first-screen.service';
import { texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { Reading } from '../../core/reading';
import { type Quiet, Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { VisitorAppointments } from '../../core/visitor-appointments.service';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { asCancelled, byTime } from '../appointments/appointments';
import { CancelAppointment } from '../appointments/cancel-appointment.service';
import { RdvIdentityComponent } from '../appointments/rdv-identity.component';
import { RdvTimeComponent } from '../appointments/rdv-time.component';
import { HistorySheetComponent } from './history-sheet.component';
import { OpenRdvComponent } from './open-rdv.component';

/** The patient's appointments: those to come, and the history in a sheet. */
@Component({
  selector: 'app-user-agenda',
  imports: [
    EmptyStateComponent,
    HistorySheetComponent,
    IonButton,
    IonContent,
    IonIcon,
    LoadFailedComponent,
    OpenRdvComponent,
    PageHeaderComponent,
    RdvIdentityComponent,
    RdvNonConfirmComponent,
    RdvTimeComponent,
    SkeletonListComponent,
  ],
  templateUrl: './user-agenda.page.html',
  styleUrl: './user-agenda.page.css',
})
export class UserAgendaPage implements ViewWillEnter, ViewWillLeave {
  private readonly auth = inject(Session);
  private readonly drafts = inject(BookingDrafts);
  private readonly firstScreen = inject(FirstScreen);
  private readonly profiles = inject(DoctorProfiles);
  private readonly cancellation = inject(CancelAppointment);
  private readonly requests = inject(Requests);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly navigation = inject(NavController);
  private readonly visitorAppointments = inject(VisitorAppointments);
  private readonly latestDoctor = new Latest();
  private asked: string | null = null;
  /** The patient has tapped a card since the page opened: no answer opens another card, or the one that was closed. */
  private tapped = false;
  private onShow = false;

  protected readonly texts = texts('user-agenda');
  protected readonly controls = texts('controls');
  protected readonly icons = { calendarOutline, hourglassOutline, lockClosedOutline };
  protected readonly patient = computed(() => !!this.auth.isAuthenticatedPatient());
  /** The coming appointments. */
  protected readonly rdvs = new Reading<PatientRdvRecord[]>();
  /** The number of the appointment whose card is open. */
  protected readonly selectedRdv = signal<string | null>(null);
  /** The doctor of the open card, once the record has come. */
  protected readonly doctor = signal<DoctorDetailsRecord | null>(null);
  protected readonly history = signal(false);

  constructor() {
    this.firstScreen.whenShownAgain('/user-agenda', () => this.ionViewWillEnter());
    // An unfinished booking is done, or given up.
    this.drafts.NotifDetect.pipe(
      skip(1),
      filter((waits) => !waits),
      takeUntilDestroyed(),
    ).subscribe(() => this.ionViewWillEnter());
    // While the list is being read it stays at that: the answer may open the appointment that the address names.
    merge(changes('/user-agenda'), this.visitorAppointments.linked)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void (this.onShow && this.patient() && !this.rdvs.busy() && this.getRdv({ quiet: true })));
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((params) => {
        this.asked = params.get('id');
        this.tapped = false;
        // An appointment made since the list was read is not in it yet.
        if (!this.openAsked() && this.asked && this.rdvs.value()) void this.getRdv();
      });
  }

  ionViewWillEnter(): void {
    this.onShow = true;
    this.tapped = false;
    if (this.auth.isAuthenticatedMedecin()) void this.firstScreen.home();
    else if (this.patient()) void this.getRdv();
  }

  ionViewWillLeave(): void {
    this.onShow = false;
    this.rdvs.drop();
    this.latestDoctor.drop();
    this.close();
  }

  protected async getRdv(options?: Quiet): Promise<void> {
    const fields = { action: 'newget', id: this.auth.medecin()?.data.id_patient, start: dashDate(practiceTime()) };
    // What he has booked as a visitor comes first: without it the list would send him to book once more.
    const answer = this.visitorAppointments
      .linkToAccount()
      .then(() => this.requests.list<PatientRdvRecord>('patient/rdv/', fields, { ...options, under: 'appointment' }));
    const rdvs = await this.rdvs.read(answer.then((all) => (all ? byTime(all, 'earliest') : undefined)));
    if (!rdvs) return;
    void this.drafts.dropIfStands(rdvs);
    if (!rdvs.some(({ id_appointment }) => id_appointment === this.selectedRdv())) this.close();
    if (!this.tapped) this.openAsked();
  }

  /** Opens a closed card, and closes an open one. */
  protected goDetails(rdv: PatientRdvRecord): void {
    this.tapped = true;
    if (this.selectedRdv() === rdv.id_appointment) this.close();
    else void this.open(rdv);
  }

  /** Cancels an appointment. The answer also counts when its card has been closed meanwhile. */
  protected async cancelRdv(rdv: PatientRdvRecord): Promise<void> {
    const answer = await this.cancellation.ask(rdv);
    if (answer === null) return;
    // The appointment's card says at once what the notice says.
    if (answer === true)
      this.rdvs.value.update((all) => all?.map((one) => (one.id_appointment === rdv.id_appointment ? asCancelled(one) : one)));
    // An appointment that the practice has changed stays open, as it is now; so does the one that the address names.
    const { id_appointment: id } = rdv;
    if (typeof answer === 'boolean' && this.selectedRdv() === id && String(id) !== this.asked) this.close();
    await this.getRdv({ quiet: true });
    // The button that was pressed has gone: the focus goes to the head of its card.
    if (document.activeElement === document.body)
      this.host.querySelector<HTMLElement>(`[data-rdv="${CSS.escape(id)}"] button`)?.focus({ preventScroll: true });
  }

  protected book(): void {
    void this.navigation.navigateForward('/user-speciality');
  }

  /** Leads to the log-in, and then back here to the appointment that the address names. */
  protected signIn(): Promise<void> {
    const queryParams = { id: this.asked };
    return this.drafts.signIn(() => this.navigation.navigateForward('/user-agenda', { queryParams }));
  }

  private async open(rdv: PatientRdvRecord): Promise<void> {
    this.close();
    const current = this.latestDoctor.start();
    this.selectedRdv.set(rdv.id_appointment);
    const doctor = await this.profiles.read(rdv.id_doctor).catch(() => null);
    if (current()) this.doctor.set(doctor);
  }

  private close(): void {
    this.latestDoctor.drop();
    this.selectedRdv.set(null);
    this.doctor.set(null);
  }

  /** Opens the appointment that the address names, if it is in the list. */
  private openAsked(): boolean {
    const rdv = this.rdvs.value()?.find(({ id_appointment }) => String(id_appointment) === this.asked);
    if (rdv && rdv.id_appointment !== this.selectedRdv()) void this.open(rdv);
    return !!rdv;
  }
}
