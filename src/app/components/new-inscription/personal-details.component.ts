import { Component, inject, input } from '@angular/core';
import { IonButton, IonIcon, IonSelect, IonSelectOption } from '@ionic/angular';
import { calendarOutline } from 'ionicons/icons';
import type { LocationRecord } from '../../records/doctor-search';
import { texts } from '../../services/language.service';
import { TextFieldComponent } from '../text-field/text-field.component';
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
  protected readonly Insc = texts('inscription');
  /** The delegations can be opened before there are any. */
  readonly openSelects = input(false);
  protected readonly calendar = calendarOutline;

  protected set(details: { tel: string } | { delegation: LocationRecord }): void {
    this.signUp.form2.update((old) => ({ ...old, ...details }));
  }
}
