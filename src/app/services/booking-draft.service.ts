import { inject, Service } from '@angular/core';
import { ModalController } from '@ionic/angular';
import { DeviceStore } from '../device/store';
import type { BookingDraft } from '../records/booking-draft';
import { PopUps } from './pop-ups.service';

const KEY = 'RdvNonConfirm';

/** The unfinished booking, of which the phone keeps at most one. Whoever changes it also says so on `NotifDetect`. */
@Service()
export class BookingDrafts {
  private readonly device = inject(DeviceStore);
  private readonly modals = inject(ModalController);
  private readonly popUps = inject(PopUps);

  read(): Promise<BookingDraft | null> {
    return this.device.get<BookingDraft>(KEY);
  }

  write(draft: BookingDraft): Promise<void> {
    return this.device.set(KEY, draft);
  }

  clear(): Promise<void> {
    return this.device.set(KEY, null);
  }

  /** Goes on with a booking where it stopped: at the form, or at the code once one was asked for. */
  async resume(draft: BookingDraft, parent: unknown): Promise<void> {
    if (draft.verif !== undefined) return this.checkCode(draft);
    const { date, time, doctor } = draft;
    await this.popUps.modal(
      () => import('../components/user-rdv-infodv-patient/user-rdv-infodv-patient.component').then((m) => m.UserRdvInfodvPatientComponent),
      { date: new Date(date), time, doctor, type: 0, parent },
    );
  }

  /** Asks for the code. Once the booking is made, the panel that led to it, such as a doctor's profile, closes too. */
  async checkCode(draft: BookingDraft): Promise<void> {
    const opener = await this.modals.getTop();
    const check = await this.popUps.modal<unknown, { DissmisAll?: boolean }>(
      () => import('../components/user-rdv-verif/user-rdv-verif.component').then((m) => m.UserRdvVerifComponent), { ...draft },
    );
    void check.closed.then((result) => result?.DissmisAll && opener?.dismiss({ DissmisAll: true }));
  }
}
