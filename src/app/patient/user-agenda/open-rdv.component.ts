import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { callOutline, chatbubbleEllipsesOutline, informationCircleOutline } from 'ionicons/icons';
import { DeviceStore } from '../../device/store';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { DoctorProfiles } from '../../core/doctor-profiles.service';
import { EndpointService } from '../../core/endpoint.service';
import { listOf } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels.service';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { TelemedService } from '../../live/telemed.service';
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
  private readonly auth = inject(EndpointService);
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly profiles = inject(DoctorProfiles);
  private readonly telemed = inject(TelemedService);

  readonly rdv = input.required<PatientRdvRecord>();
  readonly doctor = input.required<DoctorDetailsRecord>();
  readonly cancel = output();

  protected readonly trans = texts('user-agenda');
  protected readonly icons = { callOutline, chatbubbleEllipsesOutline, informationCircleOutline };
  protected readonly actions = computed(() => actionsOf(this.rdv()));
  protected readonly busy = inject(CancelAppointment).busy;
  private readonly joining = underWay({ cover: true });

  protected async showTel(): Promise<void> {
    await this.popUps.modal(() => import('../../profile/user-doctor-tel/user-doctor-tel.component').then((m) => m.UserDoctorTelComponent), {
      doctor: this.doctor(), tel: this.doctor().phones ?? [], isNotDoctor: false,
    });
  }

  protected async chat(): Promise<void> {
    const [doctor, { local }] = [this.doctor(), this.language];
    await this.panels.chat({ id: doctor.loginid ?? '', nom: local(doctor, 'name'), specialite: local(doctor, 'speciality'), img: doctor.img ?? '' });
  }

  protected async gotoDoc(): Promise<void> {
    await this.profiles.open(this.doctor().id);
  }

  /** The join wizard also takes the payment. */
  protected async payer(): Promise<void> {
    await this.navigation.navigateForward('/user-telemedcine', { queryParams: { room: this.rdv().key } });
  }

  /** Checks a paid teleconsultation and enters its waiting room, on a fresh connection. */
  protected async openWaitingRoom(): Promise<void> {
    const { key: telekey = '', patient } = this.rdv();
    const name = patient?.name ?? '';
    await this.joining.run(async () => {
      this.telemed.disconnectSocket();
      const [record] = listOf<TeleconsultRecord & { response?: string }>(
        await this.auth.send('Teleconsult/', { action: 'verif', id_patient: this.auth.medecin()?.data.id_patient, telekey, name }),
      );
      if (!record?.response) return;
      if (record.response !== 'confirm') {
        await this.popUps.toast('Utiliser le lien pour vérifier votre identité');
        return;
      }
      const { code } = record;
      const data = JSON.stringify(record);
      await this.device.set('User_telemed', { telekey, name, code, data });
      await this.navigation.navigateForward('/user-salle-attente', { queryParams: { room: telekey, code, data } });
    });
  }
}
