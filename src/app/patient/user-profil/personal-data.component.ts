import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Account } from '../../core/account.service';
import { latinDigits } from '../../core/letters';
import { isoDate, practiceTime } from '../../core/dates';
import { texts } from '../../core/language.service';
import { Requests } from '../../core/requests.service';
import { dialled } from '../../device/dialer';
import { PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import type { AccountRecord } from '../../records/session';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';

/** The patient's name, phone, birth date and address. The whole app shows them as they are typed. */
@Component({
  selector: 'app-personal-data',
  imports: [DateFieldComponent, IonButton, TextFieldComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); updateProfil()">
      <div class="names">
        <app-text-field autocomplete="family-name" [label]="texts().nom" [value]="patient().name ?? ''" (valueChange)="account.edit({ name: $event })" />
        <app-text-field autocomplete="given-name" [label]="texts().prenom" [value]="patient().lname ?? ''" (valueChange)="account.edit({ lname: $event })" />
      </div>
      <app-text-field
        type="tel" inputmode="numeric" autocomplete="tel" [label]="texts().tel" [value]="patient().phone ?? ''" (valueChange)="account.edit({ phone: digits($event) })"
      />
      <app-date-field [label]="texts().ds" [value]="patient().birthdate" [start]="today" [latest]="today" (chosen)="account.edit({ birthdate: iso($event) })" />
      <app-text-field
        autocomplete="street-address" enterkeyhint="done" [label]="texts().adresse" [value]="patient().location ?? ''" (valueChange)="account.edit({ location: $event })"
      />
      <ion-button type="submit" expand="block" [disabled]="saving()">{{ texts().Modifier }}</ion-button>
    </form>
  `,
  styles: `
    form { display: flex; flex-direction: column; gap: var(--space-3) }
    .names { display: grid; grid-template-columns: repeat(auto-fit, minmax(132px, 1fr)); gap: var(--space-3) }
  `,
})
export class PersonalDataComponent {
  protected readonly account = inject(Account);
  private readonly popUps = inject(PopUps);
  private readonly requests = inject(Requests);
  readonly patient = input.required<AccountRecord>();

  protected readonly texts = texts('user-profil');
  protected readonly today = isoDate(practiceTime());
  protected readonly iso = isoDate;
  /** A number may be typed in groups; it is kept without them, as practices look for it. */
  protected readonly digits = (typed: string): string => dialled(latinDigits(typed));
  protected readonly saving = underWay();

  protected async updateProfil(): Promise<void> {
    await this.saving.run(async () => {
      const { id_patient, birthdate, name, lname, pat_delegation, pat_gouvernorat, location, phone } = this.patient();
      await this.requests.write('patientInfo/', {
        id: id_patient, action: 'edit', birthdate, firstname: name, lastname: lname, pat_delegation, pat_gouvernorat, location, phone,
      });
      void this.popUps.toast(this.texts().success);
    });
  }
}
