/*
 * Collects a problem report in signals and sends it to `support/` with the sender's identity, the
 * photos and the app's version. `submit` first checks the text, then writes the request inside
 * `sending`. A write that succeeds goes on to `leave`, which closes the pop-up around the
 * component or, without one, goes back in the app. A write that fails never reaches `leave`, so
 * the form stays open with its signals untouched.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { bugOutline } from 'ionicons/icons';
import { FirstScreen } from '../../core/first-screen.service';
import { Guide } from '../../core/guide.service';
import { texts } from '../../core/language.service';
import { digitsOf } from '../../core/letters';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { PhonePlatform } from '../../device/platform';
import { Pushes } from '../../device/pushes';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { PhoneCountry } from '../../ui/fields/phone-field/phone-country';
import { PhoneFieldComponent } from '../../ui/fields/phone-field/phone-field.component';
import { nationalNumber } from '../../ui/fields/phone-field/phone-number';
import { PhotosFieldComponent, SentPhoto } from '../../ui/fields/photos-field/photos-field.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** Reports a problem to the technical staff; a page, or a panel of the doctor's settings. */
@Component({
  selector: 'app-staff-technique',
  imports: [
    IonButton,
    IonContent,
    IonIcon,
    IonSelect,
    IonSelectOption,
    PageHeaderComponent,
    PhoneFieldComponent,
    PhotosFieldComponent,
    TextFieldComponent,
  ],
  templateUrl: './staff-technique.page.html',
  styleUrls: ['../../ui/fields/phone-field/field.css', './staff-technique.page.css'],
})
export class StaffTechniquePage {
  private readonly auth = inject(Session);
  private readonly pushes = inject(Pushes);
  private readonly firstScreen = inject(FirstScreen);
  private readonly guide = inject(Guide);
  private readonly platform = inject(PhonePlatform);
  private readonly requests = inject(Requests);
  /**
   * Null when no pop-up provides it, which is how `leave` tells a panel from a page of its own.
   */
  private readonly popUp = inject(PopUp, { optional: true });
  private readonly popUps = inject(PopUps);

  protected readonly texts = texts('staff');
  protected readonly controls = texts('controls');
  protected readonly labels = texts('labels');
  /** The words of the booking form, which asks for a phone number too. */
  protected readonly booking = texts('rdv-infodv');
  /**
   * The values are what the server receives as `type`, so they stay the same in every language;
   * the labels alone come from the texts.
   */
  protected readonly roles = computed(() => {
    const staff = this.texts();
    return [
      { value: 'doctor', label: staff.Medecin },
      { value: 'sec', label: staff.sec },
      { value: 'patient', label: staff.Patient },
      { value: 'pharmacien', label: staff.Pharmacien },
      { value: 'autre', label: this.labels().autre },
    ];
  });

  /**
   * Read once, when the component is created: a signed-in doctor finds the role already chosen,
   * and a later choice by hand isn't overwritten.
   */
  protected readonly how = signal(this.auth.isAuthenticatedMedecin() ? 'doctor' : '');
  protected readonly name = signal('');
  protected readonly tel = signal('');
  protected readonly txt = signal('');
  /** "Envoyer" was tapped without a text: its field is marked from then on. */
  protected readonly missing = signal(false);
  protected readonly images = signal<readonly SentPhoto[]>([]);
  /**
   * `submit` reads `tel` together with the country chosen here, so the two must describe the same
   * number.
   */
  protected readonly country = new PhoneCountry();
  protected readonly sending = underWay({ cover: true });
  protected readonly bug = bugOutline;

  /**
   * `description` is the element of the text field, passed in so that it can take the focus when
   * the text is empty. The other fields aren't checked here and go out as they stand.
   */
  protected async submit(description: HTMLElement): Promise<void> {
    if (!this.txt()) {
      this.missing.set(true);
      description.focus();
      await this.popUps.toast(this.texts().obligatoire, 2000);
      return;
    }
    // Outside the native app the method ends here without a request. The check of the text comes
    // before it, so an empty field is marked in a browser too.
    if (!this.platform.native) return;
    // After a failure all that was typed stays for another try.
    await this.sending.run(async () => {
      // Undefined when no doctor is signed in. The push token is then sent in place of `id_login`;
      // with a session it is the other way round.
      const session = this.auth.medecin()?.data;
      // The photos travel as one JSON text within the record. The version is awaited while the
      // record is being built, so if that fails, the write doesn't start.
      await this.requests.write('support/', {
        message: this.txt(),
        id_login: session?.id_login,
        fcm_token: session ? undefined : this.pushes.fcm_token,
        upload: JSON.stringify(this.images()),
        name: this.name(),
        type: this.how(),
        phone: digitsOf(nationalNumber(this.tel(), this.country.chosen())),
        version: await this.platform.version(),
        os: 'android',
      });
      // Reached once the write has succeeded. Neither the thanks nor the closing is awaited, so
      // `sending` ends without waiting for the toast's five seconds.
      void this.popUps.toast(this.texts().reponse, 5000);
      void this.leave(false);
    });
  }

  /** A report that isn't sent yet isn't given up without a word. */
  protected async leave(loses = true): Promise<void> {
    // `loses` is false after a report was sent, since nothing typed can be lost any more. If the
    // guide doesn't agree, the form stays open.
    if (!(await this.guide.agrees(loses))) return;
    if (this.popUp) await this.popUp.close();
    else await this.firstScreen.back();
  }
}
