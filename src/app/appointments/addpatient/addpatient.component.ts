/*
 * Edits a patient's name, address and phone numbers in one signal, which a signal form validates,
 * and hands the result to the parent without storing it. The fields are filled once at the start,
 * from the patient to correct or from the text of the search. Each number is checked and cleaned
 * by the rules of its own country, looked up through getCountyDetail. A valid submit emits the
 * patient once and then blocks further ones.
 */
import { Component, computed, inject, input, OnInit, output, signal } from '@angular/core';
import { email, form, FormField, required, validateTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addCircle, callOutline, removeCircle } from 'ionicons/icons';
import { DoctorAccount } from '../../core/doctor-account.service';
import { PopUps } from '../../core/pop-ups.service';
import type { PatientRecord } from '../../records/agenda';
import type { CountryRecord } from '../../records/country';
import { PhoneFieldComponent } from '../../ui/fields/phone-field/phone-field.component';
import { isPhoneNumber, nationalNumber, tunisia } from '../../ui/fields/phone-field/phone-number';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { unfiled } from '../decisions.service';
import { isPhone, readableTerm } from '../patient-search';

export interface TypedPatient extends PatientRecord {
  /** One or two numbers, each with its country. */
  phones: { pays: string; phoneNum: string }[];
}

/** Takes down a new patient, or corrects the one chosen. He is stored with his appointment. */
@Component({
  selector: 'app-addpatient',
  imports: [FormField, IonButton, IonContent, IonFooter, IonIcon, IonSpinner, PhoneFieldComponent, TextFieldComponent],
  templateUrl: './addpatient.component.html',
  styleUrl: './addpatient.component.css',
})
export class AddpatientComponent implements OnInit {
  private readonly doctor = inject(DoctorAccount).medecinData;
  private readonly popUps = inject(PopUps);

  /** What was typed in the search for him. */
  readonly Searchtext = input('');
  /** Whom to correct; null for a new patient. */
  readonly patient = input<PatientRecord | null>(null);
  readonly countries = input<readonly CountryRecord[] | null>(null);
  readonly patientChange = output<{ action: true; patient: TypedPatient }>();
  /** Without a patient: `action` is true for a new one, false when another one is wanted than the one chosen. */
  readonly Annuler = output<{ action: boolean }>();

  protected readonly icons = { addCircle, callOutline, removeCircle };
  protected readonly submitted = signal(false);
  /**
   * Set by the first valid submit and not reset here, so one instance hands over a patient at most
   * once.
   */
  protected readonly loadData = signal(false);
  /** Without teleconsultations a patient is reached by phone alone. */
  protected readonly needsPhone = computed(() => this.doctor()?.has_telemed === 0);
  private readonly typed = signal({ name: '', email: '', code: '', phones: [{ pays: '', phoneNum: '' }] });
  protected readonly form = form(this.typed, (path) => {
    required(path.name);
    email(path.email);
    // A number that is there must fit its country. An empty one is an error only where a phone is
    // needed, and then in every row: an added second row has to be filled or removed.
    validateTree(path.phones, ({ value }) =>
      value().some(({ pays, phoneNum }) => (phoneNum.trim() ? !isPhoneNumber(phoneNum, this.getCountyDetail(pays)) : this.needsPhone()))
        ? { kind: 'phone' }
        : undefined,
    );
  });
  /**
   * Looks at the first row alone and waits for a submit, so the message doesn't greet an untouched
   * form.
   */
  protected readonly noPhone = computed(() => this.submitted() && this.needsPhone() && !this.typed().phones[0]?.phoneNum);

  ngOnInit(): void {
    // The inputs have no values before this hook, so the form can't be filled in the constructor.
    const patient = this.patient();
    const text = readableTerm(this.Searchtext().trim());
    // Codes are compared in lower case: 'MA' becomes 'ma'. A known patient without a country
    // counts as Tunisian, a new one gets the doctor's country.
    const pays = patient ? patient.country?.toLowerCase() || 'tn' : this.home();
    // The search text goes into one field: '20456' becomes the number, 'Zohra' the name.
    const [name, phoneNum] = patient ? [patient.name?.trim() ?? '', patient.phone?.trim() ?? ''] : isPhone(text) ? ['', text] : [text, ''];
    this.typed.set({ name, email: patient?.email?.trim() ?? '', code: '', phones: [{ pays, phoneNum }] });
  }

  private home(): string {
    return this.doctor()?.pays_doc ?? 'tn';
  }

  /** A country that isn't in the list gives way to the doctor's. */
  protected getCountyDetail(code: string): Omit<CountryRecord, 'flag'> {
    const find = (wanted: string) => this.countries()?.find((country) => country.code === wanted);
    return find(code) ?? find(this.home()) ?? tunisia;
  }

  protected setNumber(index: number, change: { pays?: string; phoneNum?: string }): void {
    // Builds new rows instead of changing the old ones, since a signal notifies only when its
    // value is another object.
    this.typed.update((typed) => ({ ...typed, phones: typed.phones.map((row, at) => (at === index ? { ...row, ...change } : row)) }));
  }

  protected addItemNumber(): void {
    // Two rows are the limit. The check sits inside the update, so a quick second tap sees the row
    // that the first one added.
    this.typed.update((typed) =>
      typed.phones.length > 1 ? typed : { ...typed, phones: [...typed.phones, { pays: this.home(), phoneNum: '' }] },
    );
  }

  protected deleteRowNumber(index: number): void {
    this.typed.update((typed) => ({ ...typed, phones: typed.phones.filter((_row, at) => at !== index) }));
  }

  protected async setPrefix(index: number, pays: string): Promise<void> {
    // The picker is loaded when it is first wanted. Closed without a choice it yields nothing, and
    // the row keeps its country.
    const code = await this.popUps.modal(() => import('../../ui/fields/dialphone/dialphone.component').then((m) => m.DialphoneComponent), {
      selectedCountry: this.getCountyDetail(pays),
    }).closed;
    if (code) this.setNumber(index, { pays: code });
  }

  protected OnSubmit(event?: Event): void {
    // Keeps the browser from submitting the form itself, which would reload the page.
    event?.preventDefault();
    // Comes before the check, so that an invalid try makes the missing phone visible.
    this.submitted.set(true);
    if (this.form().invalid() || this.loadData()) return;
    this.loadData.set(true);
    const typed = this.typed();
    // Stores the country that was really used for the check: a code missing from the list is
    // replaced by the fallback's. The number is reduced to its national form, '0650 123456' to
    // '0650123456'.
    const phones = typed.phones.map((row) => {
      const country = this.getCountyDetail(row.pays);
      return { pays: country.code, phoneNum: nationalNumber(row.phoneNum, country) };
    });
    const [first] = phones;
    const patient = this.patient();
    // The cleaned phones follow the spread and so replace the typed ones. The first number is
    // repeated as `phone` and `country`; a new patient gets the `unfiled` id.
    this.patientChange.emit({
      action: true,
      patient: { ...typed, phones, phone: first?.phoneNum ?? '', country: first?.pays, id: patient ? patient.id : unfiled },
    });
  }
}
