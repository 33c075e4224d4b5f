/*
 * Turns the rdv parameter of the address into an appointment and reads the doctor who belongs to
 * it. The JSON text is the one source: the appointment is derived from it, and the doctor's id
 * from the appointment. A new address replaces the text and starts the reading again. A change
 * that comes to light while cancelling rewrites the text in place, and a finished cancellation
 * leaves for the agenda.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarOutline, callOutline, closeCircleOutline, personOutline, todayOutline } from 'ionicons/icons';
import { readJson } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Reading } from '../../core/reading';
import { Session } from '../../core/session.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { FloatingButtonComponent } from '../../ui/bars/floating-button/floating-button.component';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { CancelAppointment } from '../appointments/cancel-appointment.service';
import { StatusChipComponent } from '../appointments/status-chip.component';
import { readRdv } from './rdv-info';

/** One of the patient's appointments, as the address brings it. */
@Component({
  selector: 'app-user-rdv-info',
  imports: [
    EmptyStateComponent,
    FallbackPictureDirective,
    FloatingButtonComponent,
    IonContent,
    IonIcon,
    LoadFailedComponent,
    PageHeaderComponent,
    SkeletonListComponent,
    StatusChipComponent,
  ],
  templateUrl: './user-rdv-info.page.html',
  styleUrl: './user-rdv-info.page.css',
})
export class UserRdvInfoPage {
  protected readonly auth = inject(Session);
  private readonly cancellation = inject(CancelAppointment);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly profiles = inject(DoctorProfiles);

  protected readonly texts = texts('rdv-info');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly agenda = texts('user-agenda');
  protected readonly icons = { calendarOutline, callOutline, closeCircleOutline, personOutline, todayOutline };
  protected readonly local = this.language.local;
  protected readonly cancelling = this.cancellation.busy;

  private readonly json = signal<string | null>(null);
  /**
   * Null for an address without a readable appointment; getInfo, gotoDoc and presentAlertConfirm
   * then do nothing.
   */
  protected readonly rdv = computed(() => readRdv(this.json()));
  /** Null when there is no such doctor. */
  protected readonly doctor = new Reading<DoctorDetailsRecord | null>();
  protected readonly picture = computed(() => doctorPicture(this.doctor.value()?.imgx2));

  constructor() {
    // The router can keep this page and change only the parameter, so the address is followed
    // rather than read once. The subscription ends with the page.
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        // Has to come before getInfo, which takes the doctor's id from the appointment derived
        // from this text.
        this.json.set(query.get('rdv'));
        // Undefined means not read yet, as against null for no such doctor. Without this, the
        // former doctor could stand beside the new appointment until the answer comes.
        this.doctor.value.set(undefined);
        void this.getInfo();
      });
  }

  protected async getInfo(): Promise<void> {
    const id = this.rdv()?.id_doctor;
    if (id) await this.doctor.read(this.profiles.read(id));
  }

  /** The doctor's presentation (0), or his free times (1). */
  protected async gotoDoc(index: 0 | 1): Promise<void> {
    const id = this.rdv()?.id_doctor;
    // While the profile is unread or missing, the id alone is passed on.
    if (id) await this.profiles.open(this.doctor.value() ?? id, { index });
  }

  /**
   * The answer has three outcomes: true leaves for the agenda, an object is merged into the
   * appointment, and anything empty changes nothing. The old date and time are blanked in the
   * merge because readRdv prefers them to date_time; with them empty, a new '2026-12-28 09:30'
   * shows as 'lun. 28 déc. 2026' and '09:30'. The answer is spread last, so its own values win
   * over the blanks.
   */
  protected async presentAlertConfirm(): Promise<void> {
    const rdv = this.rdv();
    const answer = rdv && (await this.cancellation.ask(rdv));
    if (answer === true) await this.openAgenda();
    // The practice has changed the appointment: what the address says of its time and state is over.
    else if (answer) this.json.set(JSON.stringify({ ...readJson<object>(this.json()), date: '', time: '', color: '', ...answer }));
  }

  /** The agenda takes the place of this page, which would still offer to cancel when somebody comes back to it. */
  protected async openAgenda(): Promise<void> {
    await this.navigation.navigateBack('/user-agenda', { replaceUrl: true });
  }
}
