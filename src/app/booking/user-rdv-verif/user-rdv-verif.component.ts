import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { CountryService } from '../../core/country.service';
import { isoDate } from '../../core/dates';
import type { Fields } from '../../core/form';
import { texts } from '../../core/language.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Refused } from '../../core/request-failed';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { VisitorAppointments } from '../../core/visitor-appointments.service';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { byQueue } from '../../doctors/visit-time';
import type { BookingDraft } from '../../records/booking-draft';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { CodeBoxesComponent } from '../../ui/fields/code-boxes/code-boxes.component';
import { focusLater } from '../../ui/focus-later';
import { BookingCode } from '../booking-code.service';
import { BookingDrafts, isOver } from '../booking-draft.service';

/** The new appointment's number, or why there is none. */
interface BookingAnswer {
  id?: string | number;
  response?: string;
}

/** Books with the code that the patient received. */
@Component({
  selector: 'app-user-rdv-verif',
  imports: [CodeBoxesComponent, IonButton, IonContent, IonSpinner, IonToggle, PageHeaderComponent],
  templateUrl: './user-rdv-verif.component.html',
  styleUrl: './user-rdv-verif.component.css',
})
export class UserRdvVerifComponent {
  private readonly auth = inject(Session);
  private readonly countries = inject(CountryService);
  private readonly drafts = inject(BookingDrafts);
  private readonly navigation = inject(NavController);
  private readonly profiles = inject(DoctorProfiles);
  private readonly requests = inject(Requests);
  private readonly statusBar = inject(StatusMessages);
  readonly popUp = inject<PopUp<{ DissmisAll: true }>>(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly visitorAppointments = inject(VisitorAppointments);

  readonly draft = input.required<BookingDraft>();

  protected readonly texts = texts('rdv-verif');
  protected readonly codeTexts = texts('code');
  protected readonly codes = inject(BookingCode);
  protected readonly error1 = signal(false);
  /** A booking call is under way. */
  protected readonly load = underWay();
  /** After a call without an answer the same code goes again: that can't book twice. */
  protected readonly locked = signal(false);
  protected readonly notifed = signal(true);
  private readonly pays = computed(() => this.draft().pays ?? this.countries.Country() ?? 'tn');
  private readonly boxes = viewChild(CodeBoxesComponent);
  private messages?: Subscription;
  private stopFocus?: () => void;

  ionViewDidEnter(): void {
    // The form that led here is still closing, and would take the cursor along.
    this.stopFocus = focusLater(() => this.boxes(), 700);
    this.messages = this.codes.SmsReciverCode.subscribe((digits) => {
      if (!digits || this.load()) return;
      this.codes.digits.set(digits);
      this.check();
    });
  }

  ionViewWillLeave(): void {
    this.stopFocus?.();
    this.messages?.unsubscribe();
    this.codes.stop();
  }

  protected check(): void {
    if (this.load() || !this.codes.complete()) return;
    this.drafts.follow(this.load.run(() => this.book()).then(Boolean));
  }

  /** True once the booking is made. After a failure the code stays for another try. */
  private async book(): Promise<boolean> {
    this.stopFocus?.();
    this.locked.set(true);
    this.error1.set(false);
    const visitor = !this.auth.medecin();
    // The form or this panel may have lain open overnight, and not every server looks at the day.
    const reply: BookingAnswer = isOver(this.draft())
      ? { response: 'not_available' }
      : await (this.draft().telemed ? this.addTeleconsult() : this.addRdv());
    if (reply.id) {
      await this.complete(reply.id, visitor);
      return true;
    }
    if (await this.isTaken(reply)) {
      // Somebody else was faster, or the time itself: back to the times that are left, still for the same person.
      this.statusBar.showNotifs(this.texts().pris, 'session', false, 'danger');
      await this.drafts.write(null);
      await this.popUp.close();
    } else {
      await this.drafts.refused(this.draft());
      this.error1.set(true);
      this.locked.set(false);
      this.boxes()?.focus();
    }
    return false;
  }

  /** Each server has its own words for a refusal. Unless it speaks of the code, the time may be gone. */
  private async isTaken({ response = '' }: BookingAnswer): Promise<boolean> {
    if (response === 'slot_taken' || response === 'not_available') return true;
    const { date, time, doctor, telemed } = this.draft();
    if (/code/i.test(response) || byQueue(doctor, telemed)) return false;
    return (await this.profiles.taken(doctor.id, isoDate(date), { quiet: true })).includes(time);
  }

  private addRdv(): Promise<BookingAnswer> {
    const { date, time, phone: apphone, name: appname, email, doctor } = this.draft();
    return this.send('patient/addRdv/', {
      action: 'rdv',
      date,
      time,
      code: this.codes.code(),
      apphone,
      appname,
      email,
      idd: doctor.id,
      idp: this.auth.medecin()?.data.id_patient,
      pays: this.pays(),
      tocall: 1,
      notified: this.notifed() ? 1 : 0,
    });
  }

  private addTeleconsult(): Promise<BookingAnswer> {
    const { date: teledate, time: teletime, phone: telephone, pays = 'tn', name: telename, email: teleemail, doctor } = this.draft();
    return this.send('Teleconsult/', {
      action: 'new',
      id: doctor.id,
      telename,
      telephone,
      teleemail,
      telecountry: pays.toUpperCase(),
      teledate,
      teletime,
      id_patient: this.auth.medecin()?.data.id_patient,
      code: this.codes.code(),
    });
  }

  /** A patient's own appointments tell whether only the answer got lost. A visitor has none to look at. */
  private send(endpoint: string, fields: Fields): Promise<BookingAnswer> {
    if (!this.auth.isAuthenticatedPatient()) return this.requests.write(endpoint, fields);
    const { doctor, date, time, telemed } = this.draft();
    void this.drafts.sent(this.draft());
    const answer = this.requests.once<BookingAnswer>(endpoint, fields, () => this.booked(), {
      // Another code makes no other wish of it.
      wish: JSON.stringify([endpoint, doctor.id, date, time]),
      // A time was free, a day by queue may hold a relative's visit.
      before: byQueue(doctor, telemed) ? undefined : new Set(),
    });
    return answer.catch(async (error: unknown) => {
      if (error instanceof Refused) await this.drafts.refused(this.draft());
      throw error;
    });
  }

  private async booked(): Promise<BookingAnswer[] | null> {
    const found = await this.drafts.findBooked(this.draft());
    // "TC57" where visits and teleconsultations stand side by side is 57 here.
    return found?.map(({ id_appointment }) => ({ id: String(id_appointment).replace('TC', '') })) ?? null;
  }

  /** The booking stands: this also runs when the patient has left the panel meanwhile. */
  private async complete(id: string | number, visitor: boolean): Promise<void> {
    // What an earlier try had to say is over.
    this.statusBar.PopUpShow.next(false);
    const { doctor, date, telemed, tun = true, phone, email } = this.draft();
    void this.addtoMotif(id);
    if (visitor) {
      const appointment = { id: `${telemed ? 'TC' : ''}${id}`, day: isoDate(date), contact: tun ? phone : email, bookedAt: Date.now() };
      await this.visitorAppointments.add(appointment);
    }
    await this.drafts.clear();
    await this.popUps
      .modal(() => import('../user-rdv-sucess/user-rdv-sucess.component').then((m) => m.UserRdvSucessComponent), {
        doctor,
        id,
        activeTabIndex: this.auth.isAuthenticatedPatient() ? 2 : 0,
      })
      .catch(console.error);
    // Unseen beneath the success screen, the panels that led here give way to the page that comes next.
    await this.popUp.close({ DissmisAll: true });
    await this.navigation.navigateRoot(this.auth.medecin() ? '/user-agenda' : '/new-login').catch(console.error);
  }

  /** Tells the doctor why the patient comes. The booking stands without it, too. */
  private async addtoMotif(i_appointment: string | number): Promise<void> {
    const { motif } = this.draft();
    if (!motif) return;
    const own = motif.id_motif === 0;
    const told = await this.requests.write(
      'insertMotif/',
      { i_appointment, i_motif: own ? '' : motif.id_motif, autre: own ? motif.motif : undefined },
      { quiet: true },
    );
    if (!told) this.statusBar.showNotifs(this.texts().sansMotif, 'session', false, 'warning');
  }

  protected async resendCode(): Promise<void> {
    // Two taps want one code.
    if (this.codes.left()) return;
    this.codes.wait();
    try {
      await this.codes.sendTo(this.draft(), this.pays());
    } catch {
      return; // The status bar has said why.
    }
    // What an earlier code has left in the boxes is over.
    if (this.load() || !(this.locked() || this.error1())) return;
    this.codes.clear();
    this.locked.set(false);
    this.error1.set(false);
  }
}
