import { inject, Service, signal } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { DeviceStore } from '../device/store';
import type { BookingDraft } from '../records/booking-draft';
import { readDate } from '../core/dates';
import { EndpointService } from '../core/endpoint.service';
import { PopUps } from '../core/pop-ups.service';

const KEY = 'RdvNonConfirm';

/** The unfinished booking, of which the phone keeps at most one. `NotifDetect` tells of each change. */
@Service()
export class BookingDrafts {
  private readonly auth = inject(EndpointService);
  private readonly device = inject(DeviceStore);
  private readonly modals = inject(ModalController);
  private readonly popUps = inject(PopUps);

  /** What the phone keeps now. */
  readonly current = signal<BookingDraft | null>(null);
  /** The booking call under way, which goes on when its panel is left; true once it has made the booking. */
  private booking: Promise<boolean> | null = null;

  constructor() {
    void this.device.get<BookingDraft>(KEY).then((draft) => this.current.set(draft));
  }

  async write(draft: BookingDraft | null): Promise<void> {
    await this.device.set(KEY, draft);
    this.current.set(draft);
    this.auth.NotifDetect.next(draft !== null);
  }

  clear(): Promise<void> {
    return this.write(null);
  }

  /** Goes on with the booking where it stopped: at the form, or at the code once one was asked for. */
  async resume(parent: unknown): Promise<void> {
    if (!(await this.ready())) return;
    const draft = this.current();
    if (draft) await (draft.verif === undefined ? this.openForm(draft, parent) : this.checkCode(draft));
  }

  /** Opens the form for a visit at the practice: a stored booking doesn't say what else was wanted. */
  async openForm(draft: BookingDraft, parent: unknown): Promise<void> {
    await this.popUps.modal(
      () => import('./user-rdv-infodv-patient/user-rdv-infodv-patient.component').then((m) => m.UserRdvInfodvPatientComponent),
      { date: readDate(draft.date)?.toDate(), time: draft.time, doctor: draft.doctor, type: 0, parent },
    );
  }

  /** Asks for the code. Once the booking is made, the panel that led to it, such as a doctor's profile, closes too. */
  async checkCode(draft: BookingDraft, from = this.modals.getTop()): Promise<void> {
    const opener = await from;
    const check = await this.popUps.modal<unknown, { DissmisAll?: boolean }>(
      () => import('./user-rdv-verif/user-rdv-verif.component').then((m) => m.UserRdvVerifComponent), { ...draft },
    );
    void check.closed.then((result) => result?.DissmisAll && opener?.dismiss({ DissmisAll: true }));
  }

  /** Remembers a booking call until it has ended. */
  follow(call: Promise<boolean>): void {
    this.booking = call;
    void call.then(() => {
      if (this.booking === call) this.booking = null;
    });
  }

  /** Whether a booking may begin or go on. One whose panel was left too soon is waited for: when it has been made, that was all. */
  async ready(): Promise<boolean> {
    if (!this.booking) return true;
    this.auth.Loading.next(true);
    const made = await this.booking;
    this.auth.Loading.next(false);
    return !made;
  }
}
