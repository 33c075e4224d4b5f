import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { calendarOutline, checkmarkCircleOutline, timeOutline } from 'ionicons/icons';
import { SocialButtonsComponent } from '../../account/social-buttons/social-buttons.component';
import { isoDate } from '../../core/dates';
import { FirstScreen } from '../../core/first-screen.service';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { SuccessAlerts } from '../../core/success-alert.service';
import { underWay } from '../../core/under-way';
import { VisitorAppointments } from '../../core/visitor-appointments.service';
import { doctorPicture } from '../../doctors/doctor-picture';
import { visitTime } from '../../doctors/visit-time';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { CloseBarComponent } from '../../ui/panels/close-bar/close-bar.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { CancelAppointment } from '../appointments/cancel-appointment.service';

/** The appointment that a text message's link names: anybody who holds the link may see and cancel it. */
@Component({
  selector: 'app-rdv-preview',
  imports: [CloseBarComponent, FallbackPictureDirective, IonButton, IonContent, IonIcon, SocialButtonsComponent],
  templateUrl: './rdv-preview.component.html',
  styleUrl: './rdv-preview.component.css',
})
export class RdvPreviewComponent implements OnInit {
  private readonly auth = inject(Session);
  private readonly cancellation = inject(CancelAppointment);
  private readonly firstScreen = inject(FirstScreen);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly alerts = inject(SuccessAlerts);
  private readonly visitorAppointments = inject(VisitorAppointments);

  readonly rdv = input.required<PatientRdvRecord>();
  /** The appointment as it is now, should the practice have changed it. */
  protected readonly shown = linkedSignal(() => this.rdv());

  protected readonly texts = texts('rdv-preview');
  protected readonly agenda = texts('user-agenda');
  private readonly controls = texts('controls');
  protected readonly logInTexts = texts('login');
  protected readonly labels = texts('labels');
  protected readonly icons = { calendarOutline, checkmarkCircleOutline, timeOutline };
  /** Fixed when the preview opens: a log-in from here leads away. */
  protected readonly isAuthtificated = !!this.auth.isAuthenticatedPatient();
  /** A doctor has no use for the patients' log-in. */
  protected readonly isDoctor = !!this.auth.isAuthenticatedMedecin();
  protected readonly local = inject(LanguageService).local;
  protected readonly picture = computed(() => doctorPicture(this.shown().image));
  protected readonly when = computed(() => {
    const { date_time } = this.shown();
    return { date: date_time.split(' ')[0], time: visitTime(date_time) };
  });
  /** A patient cancels from her agenda, and here what that doesn't hold, such as her child's. */
  protected readonly cancels = signal(!this.isAuthtificated);
  private readonly cancelling = underWay({ cover: true });
  protected readonly advice = computed(() => Object.values(this.texts().conseil));

  constructor() {
    this.popUp.cross = () => this.back();
  }

  ngOnInit(): void {
    if (this.isAuthtificated) void this.cancellation.isForeign(this.rdv().id_appointment).then((foreign) => this.cancels.set(foreign));
  }

  protected async back(): Promise<void> {
    await this.firstScreen.home();
    await this.popUp.close();
  }

  protected async redirection(): Promise<void> {
    await this.navigation.navigateForward('/user-agenda');
    await this.popUp.close();
  }

  /** Who signs in for this appointment finds it in his list. Who was signed in before may have opened a relative's. */
  protected async signedIn(): Promise<void> {
    await this.firstScreen.settled;
    // A doctor may have signed in: the patients' agenda is no place for him.
    if (!this.auth.isAuthenticatedPatient()) return this.back();
    const { id_appointment, date_time } = this.shown();
    await this.visitorAppointments.addOpened(id_appointment, isoDate(date_time));
    await this.redirection();
  }

  protected async cancelAppointement(): Promise<void> {
    const { header: title, message: text } = this.texts().popover_cancel;
    const { confirmer: yes, fermer: no } = this.controls();
    if (!(await this.popUps.ask({ title, text, yes, no, destroys: true }))) return;
    await this.cancelling.run(async () => {
      const now = await this.cancellation.changed(this.shown());
      if (now) return this.shown.set(now);
      const answer = await this.cancellation.cancel(this.rdv().id_appointment);
      if (!('response' in answer)) return;
      await this.alerts.showSuccessAlert('added', this.texts().popover_success, this.language.direction());
      await this.back();
    });
  }
}
