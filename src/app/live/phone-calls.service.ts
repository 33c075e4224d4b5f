import { inject, Service } from '@angular/core';
import { EndpointService } from '../core/endpoint.service';
import { PopUps } from '../core/pop-ups.service';
import type { AccountRecord, SessionIdentity } from '../records/session';
import { PhoneLineCall, TelemedService } from './telemed.service';

/** Somebody's own id: a secretary's session also holds her doctor's. */
export const ownId = ({ id_secretary, id_doctor }: SessionIdentity): string => id_secretary || id_doctor;

/** The doctor's phone line on the device of whoever takes his calls. */
@Service()
export class PhoneCalls {
  private readonly auth = inject(EndpointService);
  private readonly popUps = inject(PopUps);
  private readonly telemed = inject(TelemedService);
  /** Two calls in the same moment open one after the other. */
  private opening: Promise<unknown> = Promise.resolve();

  /** Joins for whom the doctor's record lists. His secretary hears his own calls too. */
  follow({ has_call, receivers_call }: AccountRecord): void {
    const identity = this.auth.medecin()?.data;
    const receivers = receivers_call?.split(',') ?? [];
    if (identity && has_call !== 0 && [ownId(identity), identity.id_doctor].some((id) => receivers.includes(id))) this.join();
  }

  join(): void {
    const identity = this.auth.medecin()?.data;
    if (identity) this.telemed.connectSocket('jointocall', identity, (call) => void this.show(call));
  }

  leave(): void {
    this.telemed.disconnect_from_call();
  }

  /** The screen of a call, incoming or placed; `closed` tells when it is over or was answered. */
  async show({ data, user }: PhoneLineCall): Promise<void> {
    const load = () => import('../phone-line/user-call-doctor/user-call-doctor.component').then((m) => m.UserCallDoctorComponent);
    const shown = this.opening.then(() => this.popUps.modal(load, { data, user }, { blocker: true }));
    this.opening = shown.catch(() => undefined);
    await (await shown).closed;
  }
}
