/*
 * Gathers the patient's name and a phone number or e-mail address for a chosen doctor, day and
 * time, then asks for a code to be sent there. A draft is stored as soon as the form opens, and a
 * fuller one replaces it once the code is on its way. The form's values live in BookingDrafts and
 * so outlast this component, while which fields were touched is known only to the form at hand. A
 * known patient's record fills the gaps when the form opens, when the way of contact changes and
 * after the country picker. Leaving the page makes a late answer count for nothing.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { email, form, FormField, required, validate } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import dayjs from 'dayjs';
import { chevronDown, videocam } from 'ionicons/icons';
import { CountryService } from '../../core/country.service';
import { dashDate, dayDate } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import { Latest } from '../../core/latest';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { appLogo, doctorPicture } from '../../doctors/doctor-picture';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { Motives } from '../../doctors/motives.service';
import { SubstituteNoticeComponent } from '../../doctors/substitute-notice/substitute-notice.component';
import { substituteOn } from '../../doctors/substitutes';
import { byQueue } from '../../doctors/visit-time';
import type { BookingDraft } from '../../records/booking-draft';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import type { MotifRecord } from '../../records/motif';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { PhoneCountry } from '../../ui/fields/phone-field/phone-country';
import { PhoneFieldComponent } from '../../ui/fields/phone-field/phone-field.component';
import { isPhoneNumber, nationalNumber } from '../../ui/fields/phone-field/phone-number';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { BookingCode } from '../booking-code.service';
import { BookingDrafts, CodeCheck } from '../booking-draft.service';

/** Collects what a booking needs and has a code sent to the patient. */
@Component({
  selector: 'app-user-rdv-infodv-patient',
  imports: [
    FallbackPictureDirective,
    FormField,
    IonButton,
    IonCheckbox,
    IonContent,
    IonIcon,
    IonSpinner,
    PageHeaderComponent,
    PhoneFieldComponent,
    SubstituteNoticeComponent,
    TextFieldComponent,
  ],
  templateUrl: './user-rdv-infodv-patient.component.html',
  styleUrls: ['../../ui/fields/phone-field/field.css', './user-rdv-infodv-patient.component.css'],
})
export class UserRdvInfodvPatientComponent implements OnInit {
  private readonly patientAccount = inject(PatientAccount);
  private readonly codes = inject(BookingCode);
  private readonly countries = inject(CountryService);
  private readonly drafts = inject(BookingDrafts);
  private readonly profiles = inject(DoctorProfiles);
  private readonly motives = inject(Motives);
  readonly popUp = inject<PopUp<CodeCheck>>(PopUp);
  private readonly popUps = inject(PopUps);

  /** Only its calendar day counts. */
  readonly date = input.required<Date>();
  readonly time = input.required<string>();
  readonly doctor = input.required<DoctorDetailsRecord>();
  /** The doctor's card opens his profile, which doesn't lie beneath. */
  readonly toProfile = input(false);
  /** 1: a teleconsultation. */
  readonly type = input<number | null>();

  protected readonly texts = texts('rdv-infodv');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly icons = { chevronDown, videocam };
  protected readonly local = inject(LanguageService).local;
  /**
   * Number() lets a '1' that arrives as text count too; a missing type gives NaN and null gives 0,
   * so both mean an ordinary visit.
   */
  protected readonly telemed = computed(() => Number(this.type()) === 1);
  protected readonly byQueue = computed(() => byQueue(this.doctor(), this.type()));
  protected readonly day = computed(() => dayDate(this.date()));
  protected readonly picture = computed(() => doctorPicture(this.doctor().img, { none: appLogo }));
  /**
   * Depends on the day as well as on the doctor, as somebody may stand in for him on certain dates
   * only.
   */
  protected readonly substitute = computed(() => substituteOn(this.doctor().substitutes, dayjs(this.date())));

  /**
   * Whoever lives where the app knows no phone numbers may give an e-mail address. The country may not have been asked for yet, or be the one
   * where a doctor was looked for: the number tells.
   */
  protected readonly mayChoose = computed(() => {
    // A number counts as foreign only once the field was touched, is not blank and fails its
    // check, so nobody is offered the choice in the middle of typing. With 'tn' stored and an
    // untouched field the choice stays hidden; with 'sn' or no country it shows at once. While the
    // e-mail address is in use, !tun() keeps it in view, or there would be no way back to the
    // phone.
    const tel = this.LoginForm.tel();
    const isForeign = tel.touched() && !!tel.value().trim() && tel.invalid();
    return isForeign || !this.tun() || !['tn', 'ma', 'dz'].includes(this.countries.Country() ?? '');
  });
  protected readonly country = new PhoneCountry();
  /** The code goes to the phone; otherwise to the e-mail address. */
  protected readonly tun = signal(true);
  /** The doctor accepts motives. */
  protected readonly motifs = signal(false);
  /**
   * Kept whole, because the draft stores the record and the picker needs it to mark the choice;
   * motif below is only its wording in the current language.
   */
  protected readonly selectedMotif = signal<MotifRecord | null>(null);
  protected readonly motif = computed(() => this.local(this.selectedMotif(), 'motif'));
  protected readonly load = underWay();
  /**
   * Tells whether an answer still matters: next() starts a turn, and ionViewWillLeave() drops it.
   */
  private readonly latest = new Latest();

  /**
   * Built directly on the service's person, so each keystroke is written there and another form
   * for another time begins with the same values.
   */
  protected readonly LoginForm = form(this.drafts.person, (path) => {
    required(path.nom);
    // The check reads tun() and the chosen country, so switching either judges the same number
    // anew: 20111222 passes with eight digits expected and fails with ten. In e-mail mode it
    // always passes, so a hidden phone field can't block the form.
    validate(path.tel, ({ value }) => (this.tun() && !isPhoneNumber(value(), this.country.chosen()) ? { kind: 'phone' } : undefined));
    // The mirror image of the phone's rule: while the code goes to the phone, an empty or odd
    // address does no harm.
    required(path.email, { when: () => !this.tun() });
    email(path.email, { when: () => !this.tun() });
  });

  ngOnInit(): void {
    // Stored at once, without verif, so that a booking left at this point can still be taken up
    // again.
    void this.drafts.write({ doctor: this.doctor(), date: dashDate(this.date()), time: this.time(), telemed: this.telemed() ? 1 : 0 });
    void this.motives.any(this.doctor().id).then((any) => this.motifs.set(any));
    // The record waits until the country is known, because the number it fills in is checked
    // against that country.
    void this.country.known.then(() => this.getDetailsPatient());
  }

  ionViewWillLeave(): void {
    // Ionic calls this hook when the page is about to go. A request already sent is not recalled,
    // but next() then no longer hands over to the code check, so no panel opens over whatever the
    // person has moved on to.
    this.latest.drop();
  }

  /** Fills in what the patient has not touched. */
  private async getDetailsPatient(): Promise<void> {
    // Visitors have no record and keep their form as it is.
    const patient = await this.patientAccount.known();
    if (!patient) return;
    const { name, lname, phone, email } = patient;
    // A relative's name stays for another time.
    if (!this.LoginForm.nom().value()) this.fill('nom', [name, lname].filter(Boolean).join(' '));
    // A missing address becomes an empty string, as the form holds text only. Unlike the name,
    // this may replace a value that an earlier form left behind, since only a change made in this
    // form protects it.
    this.fill('email', email?.trim() ?? '');
    // In e-mail mode the number stays empty, as setTun() has left it; turning back to the phone
    // brings the record's number in.
    if (this.tun()) this.fill('tel', phone ?? '');
  }

  private fill(name: 'nom' | 'tel' | 'email', value: string): void {
    const field = this.LoginForm[name]();
    // A field the person has changed is dirty, even if he has emptied it, and is left alone.
    if (!field.dirty()) field.value.set(value);
  }

  protected setTun(): void {
    // Flipped before the rest, because getDetailsPatient() reads tun() to decide about the phone
    // number.
    this.tun.update((tun) => !tun);
    // reset('') empties the field and also clears its dirty and touched marks. Setting the value
    // alone would leave a typed field dirty, and fill() would then refuse to put the record's
    // value back.
    this.LoginForm.tel().reset('');
    this.LoginForm.email().reset('');
    void this.getDetailsPatient();
  }

  protected async setPrefix(): Promise<void> {
    // The record is applied only after the picker is done. A number typed by hand stays, even if
    // it no longer suits the new country.
    await this.country.pick();
    await this.getDetailsPatient();
  }

  protected async showMotifs(): Promise<void> {
    // The picker's code is loaded on first use. It gets the current choice, and closing it without
    // a result leaves that choice untouched.
    const motif = await this.popUps.modal(() => import('../motifs/motifs.component').then((m) => m.MotifsComponent), {
      doctor: this.doctor(),
      selectedMotif: this.selectedMotif(),
    }).closed;
    if (motif) this.selectedMotif.set(motif);
  }

  protected async next(): Promise<void> {
    // A form can be submitted without its button, for instance with the Enter key, so the button's
    // disabled state is not relied on.
    if (!this.LoginForm().valid()) return;
    const { nom: name, tel, email } = this.LoginForm().value();
    // Read once before the request: the number, the draft and the request then agree on one
    // country, even if another is picked while the answer is awaited.
    const country = this.country.chosen();
    const { code: pays } = country;
    // The number is stored in its national form, so '20 123 456' becomes 20123456. The verif entry
    // tells this draft from the one of ngOnInit(), and pays is left undefined when the code goes
    // by e-mail.
    const draft = {
      date: dashDate(this.date()),
      time: this.time(),
      doctor: this.doctor(),
      verif: 1,
      phone: nationalNumber(tel, country),
      pays: this.tun() ? pays : undefined,
      email,
      tun: this.tun(),
      telemed: this.telemed() ? 1 : 0,
      name,
      for: null,
      motif: this.selectedMotif(),
    };
    // After a failure what was typed stays for another try.
    await this.load.run(async () => {
      // The turn must start before the request and be asked about after it. If the page was left
      // meanwhile, current() is false and the first draft stays as it was. If sendTo() fails, go()
      // is never reached and the button comes back once run() ends.
      const current = this.latest.start();
      await this.codes.sendTo(draft, pays);
      if (current()) await this.go(draft);
    });
  }

  /** Hands the booking over to the code check. */
  private async go(draft: BookingDraft): Promise<void> {
    // Stored first, so the booking is already kept in its new state when the code check opens.
    await this.drafts.write(draft);
    // Shown before this panel goes: an impatient tap must not reach the free times beneath.
    await this.popUp.close(await this.drafts.checkCode(draft));
  }

  protected async openDoctor(): Promise<void> {
    // Closes without a result, unlike go(), which passes on the code check. When the profile
    // already lies beneath, closing is all it takes to reach it.
    await this.popUp.close();
    if (this.toProfile()) await this.profiles.open(this.doctor().id, { index: 1 });
  }
}
