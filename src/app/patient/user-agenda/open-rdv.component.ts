import { Component, computed, inject, input, output, signal } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { callOutline, chatbubbleEllipsesOutline, informationCircleOutline } from 'ionicons/icons';
import { DeviceStore } from '../../device/store';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { PatientRdvRecord } from '../../records/patient-rdv';
import type { TeleconsultRecord } from '../../records/teleconsult';
import { EndpointService } from '../../core/endpoint.service';
import { listOf, recordOf } from '../../core/form';
import { LanguageService, texts } from '../../core/language.service';
import { Panels } from '../../core/panels.service';
import { PopUps } from '../../core/pop-ups.service';
import { TelemedService } from '../../live/telemed.service';
import { actionsOf } from './appointments';
import { RdvTimeComponent } from './rdv-time.component';

/** What an opened appointment offers: ways to reach the doctor, and what its state allows. */
@Component({
  selector: 'app-open-rdv',
  imports: [IonButton, IonIcon, RdvTimeComponent],
  templateUrl: './open-rdv.component.html',
  styleUrl: './open-rdv.component.css',
})
export class OpenRdvComponent {
  private readonly alerts = inject(AlertController);
  private readonly auth = inject(EndpointService);
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  private readonly navigation = inject(NavController);
  private readonly panels = inject(Panels);
  private readonly popUps = inject(PopUps);
  private readonly telemed = inject(TelemedService);

  readonly rdv = input.required<PatientRdvRecord>();
  readonly doctor = input.required<DoctorDetailsRecord>();
  /** The server may have changed the appointment. */
  readonly changed = output();

  protected readonly trans = texts('user-agenda');
  protected readonly icons = { callOutline, chatbubbleEllipsesOutline, informationCircleOutline };
  protected readonly actions = computed(() => actionsOf(this.rdv()));
  protected readonly busy = signal(false);

  protected async showTel(): Promise<void> {
    await this.popUps.modal(() => import('../../profile/user-doctor-tel/user-doctor-tel.component').then((m) => m.UserDoctorTelComponent), {
      doctor: this.doctor(), tel: this.doctor().phones ?? [], isNotDoctor: false,
    });
  }

  protected async chat(): Promise<void> {
    const { loginid, name, name_ar, speciality, speciality_ar, img } = this.doctor();
    const arabic = this.language.langDetect() === 'ar';
    await this.panels.chat({ id: loginid ?? '', nom: (arabic && name_ar) || name, specialite: (arabic && speciality_ar) || speciality, img: img ?? '' });
  }

  protected async gotoDoc(): Promise<void> {
    await this.navigation.navigateForward('/user-doctor-detais', { queryParams: { data: JSON.stringify(this.doctor()), name: '', spec: '', index: 0 } });
  }

  /** The join wizard also takes the payment. */
  protected async payer(): Promise<void> {
    await this.navigation.navigateForward('/user-telemedcine', { queryParams: { room: this.rdv().key } });
  }

  protected async cancelApp(): Promise<void> {
    const texts = this.trans();
    const alert = await this.alerts.create({
      header: texts.Confirmer,
      message: texts.Voulez,
      buttons: [{ text: texts.Non, role: 'cancel' }, { text: texts.Oui, role: 'destructive', handler: () => void this.cancelRdv() }],
    });
    await alert.present();
  }

  /** Only a reply that says so has cancelled; the list is read again in every case, since a reply can be lost. */
  private async cancelRdv(): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    try {
      const fields = { action: 'cancel', appid: this.rdv().id_appointment, id: this.auth.medecin()?.data.id_patient };
      const reply = recordOf(await this.auth.sendPersonal('patient/rdv/', fields));
      if (reply && 'response' in reply) void this.popUps.toast(this.trans().annuler, 3000);
    } catch {
      // The status bar has said so.
    } finally {
      this.busy.set(false);
      this.changed.emit();
    }
  }

  /** Checks a paid teleconsultation and enters its waiting room, on a fresh connection. */
  protected async openWaitingRoom(): Promise<void> {
    const { key: telekey = '', patient } = this.rdv();
    const name = patient?.name ?? '';
    this.telemed.disconnectSocket();
    this.auth.Loading.next(true);
    let record: (TeleconsultRecord & { response?: string }) | undefined;
    try {
      [record] = listOf<TeleconsultRecord & { response?: string }>(
        await this.auth.send('Teleconsult/', { action: 'verif', id_patient: this.auth.medecin()?.data.id_patient, telekey, name }),
      );
    } catch {
      return;
    } finally {
      this.auth.Loading.next(false);
    }
    if (!record?.response) return;
    if (record.response !== 'confirm') {
      await this.popUps.toast('Utiliser le lien pour vérifier votre identité');
      return;
    }
    const { code } = record;
    const data = JSON.stringify(record);
    await this.device.set('User_telemed', { telekey, name, code, data });
    await this.navigation.navigateForward('/user-salle-attente', { queryParams: { room: telekey, code, data } });
  }
}
