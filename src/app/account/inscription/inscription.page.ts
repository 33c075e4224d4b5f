/*
 * Shows the sign-up on a page and leaves its state and requests to `SignUp`. The page provides its
 * own `SignUp` and `Places`, so the components inside it, such as `PersonalDetailsComponent`, work
 * on the same entries, and a newly created page starts with new ones. What remains here is to hand
 * texts and icons to the template and to open the professionals' web page.
 */
import { Component, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { chevronForward } from 'ionicons/icons';
import { texts } from '../../core/language.service';
import { professionalsPage } from '../../core/platform-pages';
import { PageBrowser } from '../../device/page-browser';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { StepTitleDirective } from '../../ui/bars/step-title.directive';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { PersonalDetailsComponent } from '../new-inscription/personal-details.component';
import { SignUp } from '../new-inscription/sign-up';
import { Places } from '../place-choice/places';
import { SocialButtonsComponent } from '../social-buttons/social-buttons.component';

/** The patients' sign-up as a screen of its own. */
@Component({
  selector: 'app-inscription',
  imports: [
    FormField,
    IonButton,
    IonContent,
    IonIcon,
    PageHeaderComponent,
    PersonalDetailsComponent,
    SocialButtonsComponent,
    StepTitleDirective,
    TextFieldComponent,
  ],
  providers: [Places, SignUp],
  templateUrl: './inscription.page.html',
  styleUrl: './inscription.page.css',
})
export class InscriptionPage {
  protected readonly signUp = inject(SignUp);
  private readonly pages = inject(PageBrowser);
  protected readonly texts = texts('inscription');
  protected readonly logInTexts = texts('login');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly icons = { chevronForward };

  /**
   * Runs when the page is created, not when an existing one comes into view again.
   */
  constructor() {
    // A chat that was asked for before is not opened by a sign-up from here.
    inject(DoctorProfiles).ChatLogin.set(false);
  }

  /**
   * Leaves the form unchecked and opens the page with the default options, unlike `next` in
   * `NewInscriptionComponent`.
   */
  protected openUrl(): void {
    this.pages.open(professionalsPage);
  }
}
