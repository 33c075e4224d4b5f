import { inject, Service } from '@angular/core';
import { listOf } from '../core/form';
import { personal, stillHere } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { Session } from '../core/session.service';
import { DeviceStore } from '../device/store';
import type { HeldConsultation, RecordId, TeleconsultRecord } from '../records/teleconsult';
import { isClosed } from '../teleconsultation/waiting-time';
import { DoctorConsultations } from './doctor-consultations.service';

type Talks = readonly HeldConsultation[];

export const same = (one: { id: RecordId }, other: { id: RecordId }) => String(one.id) === String(other.id);

/** The consultations that the doctor has left, until he has said whether each is over. They outlast a closed app. */
@Service()
export class HeldConsultations {
  private readonly auth = inject(Session);
  private readonly consultations = inject(DoctorConsultations);
  private readonly device = inject(DeviceStore);
  private readonly popUps = inject(PopUps);
  /** Questions come one after the other. */
  private readonly asked = personal(() => Promise.resolve());

  private update(change: (talks: Talks) => Talks): void {
    void this.device.update('held-consultations', (old) => change(listOf(old)));
  }

  private async read(): Promise<Talks> {
    return listOf(await this.device.get('held-consultations'));
  }

  /** The doctor has talked for so many more milliseconds: as soon as he has left the room he is asked whether that was all. */
  talked({ id, id_login_patient: id_login, duree, patient: { id_patient, name } }: TeleconsultRecord, time: number): void {
    this.update((talks) => {
      const before = talks.find((one) => same(one, { id }));
      // Nobody goes on with an older one.
      const others = talks.filter((one) => one !== before).slice(0, 20);
      return [{ id, patient: { id_patient, id_login, name }, duree, talked: (before?.talked ?? 0) + time, asks: true }, ...others];
    });
  }

  private settle(answered: HeldConsultation): void {
    this.update((talks) => talks.map((one) => (same(one, answered) ? { ...one, asks: false } : one)));
  }

  /** Another phone of the practice may have closed a consultation meanwhile. */
  async forgetClosed(): Promise<void> {
    const here = stillHere();
    const talks = await this.read();
    if (!talks.some(({ asks }) => asks)) return;
    const list = (await this.consultations.list({ quiet: true })) ?? [];
    const closed = talks.filter((one) => list.some((now) => same(now, one) && isClosed(now) && Number(now.duree) !== Number(one.duree)));
    if (here()) for (const one of closed) this.settle(one);
  }

  /** Asks of each consultation, the latest first, whether it is over, until the doctor has answered. Nothing covers a call: its end asks again. */
  ask(hasCall: () => boolean): void {
    const here = stillHere();
    const next = async () => {
      const talks = await this.read();
      return here() && !hasCall() ? talks.find(({ asks }) => asks) : undefined;
    };
    const before = this.asked().catch(() => undefined);
    const askAll = async () => {
      for (let one = await next(); one; one = await next()) {
        if (await this.askAbout(one, hasCall)) this.settle(one);
        // Something else was just opening, or has led him away.
        else await new Promise((passed) => setTimeout(passed, 1000));
      }
    };
    this.asked.set(before.then(askAll));
  }

  /** True once the doctor has answered. */
  private async askAbout({ id, patient, talked }: HeldConsultation, hasCall: () => boolean): Promise<boolean> {
    // The doctor's log-out closes the room too, and then nobody is left to answer.
    const release = this.auth.hold();
    await this.auth.signingIn;
    if (!this.auth.medecin()) {
      release();
      return false;
    }
    const question = this.popUps.popover(
      () => import('./end-call/end-call.component').then((m) => m.EndCallComponent),
      { id, duree: String(Math.trunc(talked / 60_000)), patient },
      { byItself: true },
    );
    // An expired session ends once the question is there: the doctor signs in again over it.
    const panel = await question.finally(release);
    // The doctor was just calling the next patient: the end of that call asks again.
    if (hasCall()) void panel.close();
    return !!(await question.closed);
  }
}
