/*
 * Shows the second half of the sign-up and keeps none of the entries itself. What is chosen or
 * typed goes into the `SignUp` of the surrounding page or component, and `create` hands over to
 * its `inscription`, which sends everything together.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isoDate, practiceTime } from '../../core/dates';
import { LanguageService, texts } from '../../core/language.service';
import type { LocationRecord } from '../../records/doctor-search';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { GenderChoiceComponent } from '../gender-choice/gender-choice.component';
import { PlaceChoiceComponent } from '../place-choice/place-choice.component';
import { SignUp } from './sign-up';

/** The second slide of the sign-up: gender, phone, birth date, place and the terms. */
@Component({
  selector: 'app-personal-details',
  imports: [DateFieldComponent, GenderChoiceComponent, IonButton, PlaceChoiceComponent, TextFieldComponent],
  templateUrl: './personal-details.component.html',
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
    }
    .terms {
      min-block-size: var(--touch);
    }
    input {
      flex: none;
      inline-size: 24px;
      block-size: 24px;
      margin: 0;
      accent-color: var(--vantu-accent);
    }
  `,
})
export class PersonalDetailsComponent {
  private readonly language = inject(LanguageService);
  /**
   * Has to be provided further up, as `InscriptionPage` and `NewInscriptionComponent` do; each of
   * them has its own.
   */
  protected readonly signUp = inject(SignUp);
  protected readonly texts = texts('inscription');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  /**
   * The sign-up's texts lack a word from the general controls. Being spread first, they would give
   * way if they had one of the same key.
   */
  protected readonly placeTexts = computed(() => ({ ...this.texts(), annuler: this.controls().annuler }));
  /** The delegations can be opened before there are any. */
  readonly openSelects = input(false);
  /**
   * Worked out once, when the component is created.
   */
  protected readonly today = isoDate(practiceTime());
  /**
   * An arrow function keeps its `this` when it is passed on as a value.
   */
  protected readonly nameOf = (place: LocationRecord): string => this.language.local(place, 'name');

  /** Without a gender nothing is sent: the question comes into view. */
  protected create(genders: GenderChoiceComponent): void {
    if (!this.signUp.sexe()) genders.focus();
    // Called without a gender too, because `SignUp` itself holds the request back.
    void this.signUp.inscription();
  }

  protected set(details: { tel: string } | { naissance: string }): void {
    // Merges one field into a new object: a new `tel` leaves `naissance` as it was.
    this.signUp.form2.update((old) => ({ ...old, ...details }));
  }
}
