import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LanguageService } from '../core/language.service';
import { PatientAccount } from '../core/patient-account.service';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { DeviceStore } from '../device/store';
import { TelemedService } from '../live/telemed.service';
import type { TeleconsultRecord, TelemedSession } from '../records/teleconsult';
import { CurrentRecord } from './current-record.service';

/** Lets a patient into the waiting room of a teleconsultation that he has booked and paid. */
@Service()
export class WaitingRoomEntry {
  private readonly patientAccount = inject(PatientAccount);
  private readonly currentRecord = inject(CurrentRecord);
  private readonly device = inject(DeviceStore);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly telemed = inject(TelemedService);
  private readonly texts = inject(LanguageService).section('user-agenda');
  private readonly roomTexts = inject(LanguageService).section('salle');

  /** Checks the patient and opens the room; a place in another waiting room is kept until then. False when the server wants another proof, which the patient has been told. */
  async open(telekey: string, name: string): Promise<boolean> {
    // The patient waits there already, or is in its consultation.
    if (this.telemed.current_user()?.key === telekey) return this.go(telekey);
    const record = await this.requests.write<TeleconsultRecord & { response?: string }>('Teleconsult/', {
      action: 'verif',
      id_patient: this.patientAccount.id,
      telekey,
      name,
    });
    if (!record.response) return false;
    if (record.response !== 'confirm') {
      await this.popUps.toast((await this.currentRecord.isUnknown(telekey)) ? this.roomTexts().annulee : this.texts().lien);
      return false;
    }
    return this.enter({ telekey, name, code: record.code, data: JSON.stringify(record) });
  }

  /** Opens the waiting room for a patient whom the server has admitted. It reads the record on the phone: an address carries no medical texts. */
  async enter(session: TelemedSession): Promise<boolean> {
    // A consultation that was over may be taken up again.
    if (!this.telemed.current_user()) this.telemed.teleconsut.set(null);
    await this.device.set('User_telemed', session);
    return this.go(session.telekey);
  }

  private go(room: string): Promise<boolean> {
    return this.navigation.navigateForward('/user-salle-attente', { queryParams: { room } });
  }
}
