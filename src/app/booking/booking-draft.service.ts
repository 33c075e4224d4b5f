import { computed, inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, merge, of } from 'rxjs';
import { ThirdPartyApiService } from '../account/third-party-api.service';
import { fromTimeToTime } from '../core/changes';
import { CurrentValue } from '../core/current-value';
import { clockTime, isoDate, isoDateTime, practiceTime, readDate } from '../core/dates';
import { Loading } from '../core/loading.service';
import { personal } from '../core/personal';
import { PopUps } from '../core/pop-ups.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { StatusMessages } from '../core/status-messages';
import { DeviceStore } from '../device/store';
import { byQueue } from '../doctors/visit-time';
import type { BookingDraft } from '../records/booking-draft';
import type { DoctorDetailsRecord } from '../records/doctor-details';
import type { PatientRdvRecord } from '../records/patient-rdv';

const KEY = 'RdvNonConfirm';
const nobody = { doctor: '', nom: '', tel: '', email: '' };

/** The code panel that has taken the form's place. */
export interface CodeCheck {
  /** Settles when the code panel has closed. */
  booked: Promise<boolean>;
}

/** Whether the time of a booking is over where the practice is. A day by queue lasts until its end. */
export function isOver({ date, time, telemed, doctor }: BookingDraft, now = practiceTime(doctor.pays_doc)): boolean {
  const day = readDate(date);
  if (!day || day.isBefore(now, 'day')) return true;
  return !byQueue(doctor, telemed) && day.isSame(now, 'day') && time <= clockTime(now);
}

/** The unfinished booking, of which the phone keeps at most one. `NotifDetect` tells of each change. */
@Service()
export class BookingDrafts {
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly loading = inject(Loading);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  private readonly thirdParty = inject(ThirdPartyApiService);

  private readonly kept = this.device.live(KEY);
  /** The unfinished booking, as long as there is one to go on with: one that may stand already is kept, and not shown. */
  readonly current = computed(() => {
    const draft = this.kept();
    return draft?.doctor && !this.mayStand() ? draft : null;
  });
  /** It may stand already, without the patient's knowing: until his list says no, nobody calls it unfinished. */
  private readonly mayStand = computed(() => this.kept()?.listed === 'unknown' || this.kept()?.listed === 'yes');
  /** An unfinished booking waits (true) or is done (false). */
  readonly NotifDetect = new CurrentValue<boolean | null>(null);
  /** Whom the form is about, and with which doctor: whoever chooses another time with him needn't write it again. */
  readonly person = personal(() => nobody);
  /** The booking call under way, which goes on when its panel is left; true once it has made the booking. */
  private booking: Promise<boolean> | null = null;

  constructor() {
    void this.dropOld();
    merge(this.auth.opening, fromTimeToTime(), of(null)).subscribe(() => void this.lookAgain());
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationEnd))
      .subscribe(() => void this.dropOld());
  }

  async write(draft: BookingDraft | null): Promise<void> {
    await this.device.set(KEY, draft);
    this.NotifDetect.next(draft !== null);
  }

  /** The booking is made, or given up: the next one is about nobody yet. */
  clear(): Promise<void> {
    this.person.set(nobody);
    return this.write(null);
  }

  /** Nobody is offered a booking whose time is past, and it doesn't wait for somebody who never comes back. */
  private async dropOld(): Promise<void> {
    if (!this.booking && (await this.device.dropOld(KEY, (draft) => !!draft.doctor && isOver(draft)))) this.NotifDetect.next(false);
  }

  /** A patient's booking call goes out. Should the app be closed before the answer comes, only his list tells whether the booking stands. */
  async sent(draft: BookingDraft): Promise<void> {
    await this.device.set(KEY, { ...draft, listed: 'unknown' });
  }

  /** The server has refused it, in whichever way: nothing has been made, and it stays unfinished. */
  refused(draft: BookingDraft): Promise<void> {
    return this.write({ ...draft, listed: undefined });
  }

  /** The appointments that the patient has with this doctor at this time, among his own; null when they can't be had. */
  async findBooked({ doctor, date, time }: BookingDraft, own?: readonly PatientRdvRecord[]): Promise<PatientRdvRecord[] | null> {
    const fields = { action: 'get', id: this.auth.medecin()?.data.id_patient };
    const all = own ?? (await this.requests.list<PatientRdvRecord>('patient/rdv/', fields, { quiet: true, under: 'appointment' }));
    return (
      all?.filter(
        ({ id_doctor, date_time, status_id }) =>
          String(id_doctor) === String(doctor.id) && isoDateTime(date_time) === `${isoDate(date)} ${time}` && status_id < 2,
      ) ?? null
    );
  }

  /** Looks for the booking of a call without an answer. What stood there once, and doesn't any more, was cancelled, and isn't unfinished. */
  private async look(own?: readonly PatientRdvRecord[]): Promise<void> {
    const draft = await this.device.get(KEY);
    if (!draft?.listed || !this.auth.isAuthenticatedPatient()) return;
    const all = await this.findBooked(draft, own);
    // Another booking may have been begun meanwhile.
    if (!all || !(await this.device.get(KEY))?.listed) return;
    if (draft.listed === 'yes' && !all.length) await this.clear();
    else await this.device.set(KEY, { ...draft, listed: all.length ? 'yes' : 'no' });
  }

  /** Without an answer so far, it is looked for from time to time. */
  private async lookAgain(): Promise<void> {
    if (!this.booking && (await this.device.get(KEY))?.listed === 'unknown') await this.look();
  }

  /** The patient sees her appointments: a booking that stands among them waits for nothing more. */
  async dropIfStands(own?: readonly PatientRdvRecord[]): Promise<boolean> {
    await this.look(own);
    const stands = (await this.device.get(KEY))?.listed === 'yes';
    if (stands) await this.clear();
    return stands;
  }

  /** A booking that stands, though it seemed to fail, is shown among the patient's appointments. */
  private async showIfStands(): Promise<boolean> {
    if (!(await this.dropIfStands())) return false;
    this.statusBar.PopUpShow.next(false);
    await this.navigation.navigateForward('/user-agenda');
    return true;
  }

  /** The visitor signs in from a page that shows an unfinished booking: it becomes the account's, and `back` leads to that page again. */
  async signIn(back: () => Promise<unknown>): Promise<void> {
    await this.navigation.navigateForward('/new-login');
    const lead = async () => {
      if (!this.auth.isAuthenticatedPatient()) return;
      await this.device.takeAlong(KEY);
      await back();
    };
    this.thirdParty.loginFromRequired.set({ lead });
  }

  /** Goes on with the booking where it stopped: at the form, or at the code once one was asked for. True once it is made. */
  async resume(toProfile = true): Promise<boolean> {
    if (!(await this.ready())) return true;
    await this.dropOld();
    const draft = this.current();
    if (!draft) return false;
    if (draft.verif !== undefined) return (await this.checkCode(draft)).booked;
    return this.book({
      date: readDate(draft.date)?.toDate(),
      time: draft.time,
      doctor: draft.doctor,
      type: draft.telemed ? 1 : 0,
      toProfile,
    });
  }

  /** From the form to the code. True once the booking is made: then the panel that led to it, such as a doctor's profile, closes too. */
  async book(wish: {
    date?: Date;
    time: string;
    doctor: DoctorDetailsRecord;
    type?: number | null;
    toProfile?: boolean;
  }): Promise<boolean> {
    if (!(await this.ready())) return true;
    const doctor = String(wish.doctor.id);
    if (this.person().doctor !== doctor) this.person.set({ ...nobody, doctor });
    const check = await this.popUps.modal(
      () => import('./user-rdv-infodv-patient/user-rdv-infodv-patient.component').then((m) => m.UserRdvInfodvPatientComponent),
      wish,
    ).closed;
    return check ? check.booked : false;
  }

  /** Asks for the code; settles when the panel is there. */
  async checkCode(draft: BookingDraft): Promise<CodeCheck> {
    const check = await this.popUps.modal(() => import('./user-rdv-verif/user-rdv-verif.component').then((m) => m.UserRdvVerifComponent), {
      draft,
    });
    // A panel that was left while the booking is under way has yet to hear how it ends.
    const booked = check.closed.then(async (result) => {
      if (result?.DissmisAll || (await this.booking)) return true;
      // Only the answer may have got lost: until that is known no other booking begins.
      if (this.mayStand()) this.follow(this.showIfStands());
      return this.booking ?? false;
    });
    return { booked };
  }

  /** Remembers a booking call until it has ended, however that comes: another one waits for it. */
  follow(call: Promise<boolean>): void {
    const booking = call.catch((error: unknown) => {
      console.error(error);
      return false;
    });
    this.booking = booking;
    void booking.then(() => {
      if (this.booking === booking) this.booking = null;
    });
  }

  /** Whether a booking may begin or go on. One that may have been made without the patient's knowing is waited for, or looked for: once it stands, no other one begins. */
  async ready(): Promise<boolean> {
    // Also one that wasn't there at the last look may have arrived since.
    if (!this.booking && !this.kept()?.listed) return true;
    return !(await this.loading.during(async () => {
      // A panel that was left looks for its booking once the call has failed.
      while (this.booking) if (await this.booking) return true;
      return this.showIfStands();
    }));
  }
}
