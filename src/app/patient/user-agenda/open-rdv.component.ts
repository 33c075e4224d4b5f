/*
 * Offers the actions of one opened appointment and carries most of them out itself. It works from
 * two inputs: the appointment, which is there from the start, and the doctor's record, which may
 * still be null. Telephone and chat take a loaded doctor as their argument, while the profile, the
 * payment and the waiting room can do with the appointment. Cancelling is handed to the parent
 * through an output.
 */
import { afterNextRender, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { callOutline, chatbubbleEllipsesOutline, informationCircleOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import { WaitingRoomEntry } from '../../teleconsultation/waiting-room-entry.service';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { actionsOf } from '../appointments/appointments';
import { CancelAppointment } from '../appointments/cancel-appointment.service';
import { RdvTimeComponent } from '../appointments/rdv-time.component';

/** What an opened appointment offers: ways to reach the doctor, and what its state allows. */
@Component({
  selector: 'app-open-rdv',
  imports: [IonButton, IonIcon, RdvTimeComponent],
  templateUrl: './open-rdv.component.html',
  styleUrl: './open-rdv.component.css',
})
export class OpenRdvComponent {
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly waitingRoomEntry = inject(WaitingRoomEntry);

  readonly rdv = input.required<PatientRdvRecord>();
  /** The doctor's record, null until it has come: the appointment itself needs no more than what its list says. */
  readonly doctor = input.required<DoctorDetailsRecord | null>();
  readonly cancel = output();

  protected readonly texts = texts('user-agenda');
  protected readonly controls = texts('controls');
  protected readonly icons = { callOutline, chatbubbleEllipsesOutline, informationCircleOutline };
  /**
   * Follows the input: when the parent puts a changed record in the list, such as the cancelled
   * copy after a cancellation, the actions are worked out anew without any reset here.
   */
  protected readonly actions = computed(() => actionsOf(this.rdv()));
  /**
   * This component emits `cancel` and sends nothing itself; the agenda page asks the cancellation
   * service. The busy state is therefore taken from that service and not kept here.
   */
  protected readonly busy = inject(CancelAppointment).busy;
  private readonly joining = underWay({ cover: true });

  constructor() {
    // The list moves as the card opens, never later: the next tap would hit another card.
    const { nativeElement: part } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Waits for the render, since the opened part has no height before it. `nearest` scrolls as
    // little as possible, and not at all when the whole article is already in view. Outside an
    // article nothing happens.
    afterNextRender(() => part.closest('article')?.scrollIntoView({ block: 'nearest' }));
  }

  protected async showTel(doctor: DoctorDetailsRecord): Promise<void> {
    // The telephone component is imported when it is first asked for, which keeps it out of this
    // page's own bundle. A doctor without `phones` gives an empty list.
    await this.popUps.modal(() => import('../../profile/user-doctor-tel/user-doctor-tel.component').then((m) => m.UserDoctorTelComponent), {
      doctor,
      tel: doctor.phones ?? [],
      isNotDoctor: false,
    });
  }

  protected async chat(doctor: DoctorDetailsRecord): Promise<void> {
    // `local` is taken off the service and called without it, so it must go on working without its
    // `this`.
    const { local } = this.language;
    await this.panels.chat({
      id: doctor.loginid ?? '',
      nom: local(doctor, 'name'),
      specialite: local(doctor, 'speciality'),
      img: doctor.img ?? '',
    });
  }

  protected async gotoDoc(): Promise<void> {
    // Falls back on the doctor's id from the appointment, so the profile can be opened before the
    // record has come. The same holds after a failed read, which the agenda page also turns into
    // null.
    await this.profiles.open(this.doctor() ?? this.rdv().id_doctor);
  }

  /** The join wizard also takes the payment. */
  protected async payer(): Promise<void> {
    // The appointment's `key` travels as `room`; it is the same key with which the waiting room is
    // opened below.
    await this.navigation.navigateForward('/user-telemedcine', { queryParams: { room: this.rdv().key } });
  }

  protected async openWaitingRoom(): Promise<void> {
    // Both the key and the patient may be missing from the record; the waiting room is then asked
    // for with empty strings instead of undefined.
    const { key = '', patient } = this.rdv();
    await this.joining.run(() => this.waitingRoomEntry.open(key, patient?.name ?? ''));
  }
}
