import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { calendarOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import type { LocationRecord } from '../../records/doctor-search';
import { texts } from '../../core/language.service';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { SignUp } from './sign-up';

/** The second slide of the sign-up: gender, phone, birth date, place and the terms. */
@Component({
  selector: 'app-personal-details',
  imports: [IonButton, IonIcon, IonSelect, IonSelectOption, TextFieldComponent],
  templateUrl: './personal-details.component.html',
  styleUrl: './personal-details.component.css',
})
export class PersonalDetailsComponent {
  protected readonly signUp = inject(SignUp);
  protected readonly texts = texts('inscription');
  protected readonly controls = texts('controls');
  /** The delegations can be opened before there are any. */
  readonly openSelects = input(false);
  protected readonly calendar = calendarOutline;

  /** Without a gender nothing is sent: the question comes into view. */
  protected create(genders: HTMLElement): void {
    if (!this.signUp.sexe()) genders.querySelector('input')?.focus();
    void this.signUp.inscription();
  }

  protected set(details: { tel: string } | { delegation: LocationRecord }): void {
    this.signUp.form2.update((old) => ({ ...old, ...details }));
  }
}
