import { inject, Service } from '@angular/core';
import { merge, Subject } from 'rxjs';
import { DeviceStore } from '../device/store';
import type { VisitorAppointment } from '../records/visitor-appointment';
import { fromTimeToTime } from './changes';
import { dashDate, isoDate, practiceTime } from './dates';
import { phoneDigits } from './letters';
import { PatientAccount } from './patient-account.service';
import { stillHere } from './personal';
import { Requests } from './requests.service';
import { Session } from './session.service';

const KEY = 'visitor-appointments';

/** Booked within the last quarter of an hour. */
const justBooked = ({ bookedAt = 0 }: VisitorAppointment) => Date.now() - bookedAt < 900_000;

const plain = (contact: string) => (contact.includes('@') ? contact.trim().toLowerCase() : phoneDigits(contact));

/**
 * What was booked or opened without an account becomes the patient's own once he has signed in. The phone keeps it until the server has answered,
 * or the day is past; a failure is tried again by itself.
 */
@Service()
export class VisitorAppointments {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly patientAccount = inject(PatientAccount);
  private readonly requests = inject(Requests);
  private turn: Promise<void> = Promise.resolve();

  /** One of them has become the patient's: his lists may hold one more. */
  readonly linked = new Subject<void>();

  constructor() {
    merge(this.auth.opening, fromTimeToTime()).subscribe(() => void this.linkToAccount());
  }

  /** A visitor has booked. It goes to the account with the phone number or address to which the code went. */
  async add(one: VisitorAppointment): Promise<void> {
    await this.device.update(KEY, (all) => [...(all ?? []).filter(({ id }) => id !== one.id), one]);
    void this.linkToAccount();
  }

  /** The patient who is signed in has opened this one by its link. */
  async addOpened(id: string, day = isoDate(practiceTime())): Promise<void> {
    const login = this.login();
    if (login) await this.add({ id: String(id), day, login });
  }

  /** Whoever has just signed in is the visitor who has booked this one, and the others whose code went to the same place. */
  async signedInFor(booked: string): Promise<void> {
    const { contact } = (await this.device.get(KEY))?.find(({ id }) => id.replace('TC', '') === booked) ?? {};
    if (contact) await this.assign((one) => one.contact === contact);
    await this.linkToAccount();
  }

  private async assign(isHis: (one: VisitorAppointment) => boolean): Promise<void> {
    const login = this.login();
    if (login) await this.device.update(KEY, (all) => (all ?? []).map((one) => (!one.login && isHis(one) ? { ...one, login } : one)));
  }

  /** Asks the server for what is the patient's; settles when there is nothing left to ask for now, or that takes long: `linked` tells of what comes later. */
  linkToAccount(): Promise<void> {
    this.turn = this.turn.then(() => this.linkEach()).catch(console.error);
    return Promise.race([this.turn, new Promise<void>((goOn) => setTimeout(goOn, 3000))]);
  }

  private login(): string | false {
    return !!this.auth.isAuthenticatedPatient() && (this.auth.medecin()?.data.id_login ?? false);
  }

  private async linkEach(): Promise<void> {
    const here = stillHere();
    const kept = await this.device.get(KEY);
    if (!kept) return;
    const today = practiceTime();
    const waiting = (all: VisitorAppointment[]) => all.filter(({ day }) => day >= isoDate(today));
    await this.device.dropOld(KEY, (all) => !waiting(all).length);
    for (const one of waiting(kept)) {
      if (!(await this.isOwn(one)) || !here()) continue;
      await this.assign(({ id }) => id === one.id);
      const fields = { action: 'linkApp', id: this.patientAccount.id, idrdv: one.id, start: dashDate(today) };
      // Also the answer that it is somebody else's is one.
      if (!(await this.requests.write('patient/rdv/', fields, { quiet: true }))) continue;
      await this.device.update(KEY, (all) => (all ?? []).filter(({ id }) => id !== one.id));
      this.linked.next();
    }
  }

  private async isOwn(one: VisitorAppointment): Promise<boolean> {
    const own = this.login();
    if (!own) return false;
    const { login, contact } = one;
    if (login || !contact) return login === own;
    const account = this.patientAccount.medecinData() ?? (await this.patientAccount.load({ quiet: true }));
    if (!account) return false;
    const known = contact.includes('@') ? account.email : account.phone;
    // An account from Google or Facebook has no number: whoever has just booked goes on with it.
    return known ? plain(known) === plain(contact) : justBooked(one);
  }
}
