/*
 * Lets the patient edit the profile while that profile may be renewed from outside. A SharedForm
 * stands between the two: an incoming profile enters it through `renew`, a change in a field
 * through `edit`, and the template shows the form's fields. Their state is also emitted to the
 * parent. On submit the latest profile is awaited, the form makes from it the data to send, and
 * after the save it is told what was saved.
 */
import { Component, effect, inject, input, output, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isoDate, practiceTime } from '../../core/dates';
import { texts } from '../../core/language.service';
import { SharedForm } from '../../core/meanwhile';
import { PatientAccount } from '../../core/patient-account.service';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { dialled } from '../../device/dialer';
import type { PatientProfileRecord, PersonalData } from '../../records/patient-profile';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';

/**
 * Picks out the members that belong to this form, so the rest of the profile enters neither the
 * form nor the save. The last two have no field in the template and are carried along all the
 * same.
 */
const dataOf = ({ name, lname, phone, birthdate, location, pat_gouvernorat, pat_delegation }: PatientProfileRecord): PersonalData => ({
  name,
  lname,
  phone,
  birthdate,
  location,
  pat_gouvernorat,
  pat_delegation,
});

/** The patient's name, phone, birth date and address. */
@Component({
  selector: 'app-personal-data',
  imports: [DateFieldComponent, IonButton, TextFieldComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); updateProfil()">
      <div class="names">
        <app-text-field
          autocomplete="family-name"
          [label]="labels().nom"
          [value]="fields().name ?? ''"
          (valueChange)="form.edit({ name: $event })"
        />
        <app-text-field
          autocomplete="given-name"
          [label]="labels().prenom"
          [value]="fields().lname ?? ''"
          (valueChange)="form.edit({ lname: $event })"
        />
      </div>
      <app-text-field
        type="tel"
        inputmode="numeric"
        autocomplete="tel"
        [label]="labels().numero"
        [value]="fields().phone ?? ''"
        (valueChange)="form.edit({ phone: $event })"
      />
      <app-date-field
        [label]="labels().naissance"
        [value]="fields().birthdate"
        [start]="today"
        [latest]="today"
        (chosen)="form.edit({ birthdate: iso($event) })"
      />
      <app-text-field
        autocomplete="street-address"
        enterkeyhint="done"
        [label]="labels().adresse"
        [value]="fields().location ?? ''"
        (valueChange)="form.edit({ location: $event })"
      />
      <ion-button type="submit" expand="block" [disabled]="saving()">{{ controls().modifier }}</ion-button>
    </form>
  `,
  styles: `
    form {
      display: flex;
      flex-direction: column;
      gap: var(--space-3);
    }
    .names {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(132px, 1fr));
      gap: var(--space-3);
    }
  `,
})
export class PersonalDataComponent {
  private readonly patientAccount = inject(PatientAccount);
  private readonly popUps = inject(PopUps);
  readonly patient = input.required<PatientProfileRecord>();
  /** The data as they stand in the fields. */
  readonly typed = output<PersonalData>();

  protected readonly texts = texts('user-profil');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  /**
   * Worked out once, when the component is created. It is both the day at which the date field
   * starts and the latest one it is given.
   */
  protected readonly today = isoDate(practiceTime());
  protected readonly iso = isoDate;
  protected readonly saving = underWay({ goesOut: true });
  /**
   * Starts without any members, which is why the template falls back on empty strings until the
   * first profile has been taken in.
   */
  protected readonly form = new SharedForm<PersonalData>({});
  protected readonly fields = this.form.fields;

  constructor() {
    effect(() => {
      // Read outside `untracked`, so that a new profile from the parent runs this effect again.
      const known = dataOf(this.patient());
      // Signals read inside `renew` must not become dependencies of this effect; otherwise an edit
      // could set it off and bring the known profile in once more.
      untracked(() => this.form.renew(known));
    });
    // Runs for the initial state and after a renewal too, so the parent cannot take this output as
    // a sign that the patient has typed something.
    effect(() => this.typed.emit(this.fields()));
  }

  protected async updateProfil(): Promise<void> {
    // A number may be typed in groups; it is kept without them, as practices look for it.
    const { phone } = this.fields();
    // Done before the save, so the field shows the number as it will be sent. An empty or missing
    // phone passes through unchanged and is not given to `dialled`.
    this.form.edit({ phone: phone && dialled(phone) });
    await this.saving.run(async () => {
      // The profile is asked for at this moment because the `patient` input may have grown old
      // while the form was open. It goes through the same selection as in `renew`, so the form
      // deals with the same members both times.
      const data = this.form.toSend(dataOf(await this.patientAccount.latest()));
      await this.patientAccount.save(data);
      // Reached once the save has succeeded; a rejected one skips both this and the notice. The
      // form gets the very data that went out, since the fields may have been edited during the
      // save.
      this.form.saved(data);
      void this.popUps.toast(this.texts().success);
    });
  }
}
