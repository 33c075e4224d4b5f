import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { texts } from '../../core/language.service';
import { professionalsPage } from '../../core/platform-pages';
import { ownWayBack } from '../../core/way-back';
import { PageBrowser } from '../../device/page-browser';
import { StepTitleDirective } from '../../ui/bars/step-title.directive';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { Places } from '../place-choice/places';
import { SocialButtonsComponent } from '../social-buttons/social-buttons.component';
import { PersonalDetailsComponent } from './personal-details.component';
import { SignUp } from './sign-up';

/** The patients' sign-up beside the log-in; health professionals are led to the web site. */
@Component({
  selector: 'app-new-inscription',
  imports: [FormField, IonButton, PersonalDetailsComponent, SocialButtonsComponent, StepTitleDirective, TextFieldComponent],
  providers: [Places, SignUp],
  templateUrl: './new-inscription.component.html',
  styleUrl: './new-inscription.component.css',
})
export class NewInscriptionComponent {
  /** False while the log-in is on show in its place. */
  readonly shown = input(true);
  readonly signUp = inject(SignUp);
  private readonly pages = inject(PageBrowser);
  protected readonly texts = texts('inscription');
  protected readonly logInTexts = texts('login');
  protected readonly labels = texts('labels');
  protected readonly imdoctor = signal(false);
  /** The address is marked as wrong as soon as its field is left: the button stays disabled with it, and the reason must show. */
  protected readonly mailWrong = computed(() => {
    const email = this.signUp.form1.email();
    return email.invalid() && (this.signUp.submitted1() || (email.touched() && !!email.value()));
  });

  /** The sign-up is on its second step: the way back leads to the first one. */
  readonly midway = computed(() => this.shown() && this.signUp.index() === 1);

  constructor() {
    ownWayBack(() => this.signUp.back(), this.midway);
    // The places are asked for once the sign-up shows: a log-in needs none.
    effect(() => this.shown() && untracked(() => void this.signUp.places.getLocation()));
  }

  protected async next(): Promise<void> {
    if (!this.imdoctor()) return this.signUp.next();
    this.signUp.submitted1.set(true);
    if (this.signUp.form1().valid()) this.pages.open(professionalsPage, { fresh: true, bars: false });
  }
}
