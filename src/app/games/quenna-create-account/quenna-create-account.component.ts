/*
 * Collects a new patient's details over three steps, numbered 0 to 2, and sends them in one
 * request at the end. `set` merges changes into one signal of personal data, while the place is
 * kept in a `Places` of this component's own; `missing` derives from both what each step still
 * lacks. `next` checks the current step and then moves on or sends, and `back` moves back or
 * closes. Success refills the slot machine's purse and closes with true, while a refusal leads
 * back to the first step.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { Gender, GenderChoiceComponent } from '../../account/gender-choice/gender-choice.component';
import { PlaceChoiceComponent } from '../../account/place-choice/place-choice.component';
import { Places } from '../../account/place-choice/places';
import { isoDate, practiceTime } from '../../core/dates';
import { PopUp } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import type { LocationRecord } from '../../records/doctor-search';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { StepTitleDirective } from '../../ui/bars/step-title.directive';
import { DateFieldComponent } from '../../ui/dates/date-field/date-field.component';
import { isPhoneNumber, nationalNumber, tunisia } from '../../ui/fields/phone-field/phone-number';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { SlotPurse } from '../slot-machine/slot-purse';

/** A patient's sign-up in three steps, for five tokens. It doesn't sign the patient in. */
@Component({
  selector: 'app-quenna-create-account',
  imports: [
    DateFieldComponent,
    GenderChoiceComponent,
    IonButton,
    IonContent,
    NgTemplateOutlet,
    PageHeaderComponent,
    PlaceChoiceComponent,
    StepTitleDirective,
    TextFieldComponent,
  ],
  providers: [Places],
  templateUrl: './quenna-create-account.component.html',
  styleUrl: './quenna-create-account.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuennaCreateAccountComponent {
  private readonly slotPurse = inject(SlotPurse);
  private readonly requests = inject(Requests);
  /**
   * Closes with true once the account exists; leaving through `back` gives no value.
   */
  readonly popUp = inject<PopUp<boolean>>(PopUp);

  protected readonly places = inject(Places);
  protected readonly person = signal({ email: '', pwd: '', sexe: '' as Gender | '', nom: '', prenom: '', tel: '', naissance: '' });
  protected readonly index = signal<0 | 1 | 2>(0);
  /** The steps whose button was pressed show what is missing. */
  protected readonly submitted = signal<readonly number[]>([]);
  protected readonly checked = signal(false);
  /** Why the server has refused the account. */
  protected readonly refused = signal('');
  protected readonly texts = { homme: 'Homme', femme: 'Femme', Ville: 'Ville', Delegation: 'Délégation', annuler: 'Annuler' };
  protected readonly nameOf = ({ name }: LocationRecord): string => name;
  protected readonly today = isoDate(practiceTime());
  /** The lists open outside this panel. */
  protected readonly sending = underWay();

  /**
   * One set of missing field names for each step, in step order, so that a step's index finds its
   * set. With an e-mail but a password of spaces, step 0 gives a set holding only `pwd`, because
   * the password is sent without its outer spaces.
   */
  private readonly missing = computed(() => {
    const { email, pwd, sexe, nom, prenom, tel, naissance } = this.person();
    return [
      { email: !email, pwd: !pwd.trim() },
      { sexe: !sexe, nom: !nom, prenom: !prenom, tel: !isPhoneNumber(tel, tunisia), naissance: !naissance },
      { gouv: !this.places.gouv(), deleg: !this.places.delegation() },
    ].map((fields) => new Set(Object.entries(fields).flatMap(([name, empty]) => (empty ? [name] : []))));
  });

  protected set(values: Partial<ReturnType<typeof this.person>>): void {
    this.person.update((person) => ({ ...person, ...values }));
  }

  /**
   * A field is marked only after its own step was submitted, so a step reached for the first time
   * shows no errors yet.
   */
  protected wrong(field: string): boolean {
    return this.missing().some((fields, index) => this.submitted().includes(index) && fields.has(field));
  }

  protected async next(): Promise<void> {
    const index = this.index();
    // Noted before the check, so that a press that fails shows what is missing. The same index may
    // be added twice, which `includes` doesn't mind.
    this.submitted.update((steps) => [...steps, index]);
    if (this.missing()[index]?.size) return;
    if (index === 2) await this.sending.run(() => this.inscription());
    else this.index.set(index === 0 ? 1 : 2);
  }

  private async inscription(): Promise<void> {
    // The names change on the way out: `nom` is sent as `name` and `prenom` as `lname`.
    const { email, pwd, sexe: gender, nom: name, prenom: lname, tel, naissance: birthdate } = this.person();
    const { Erreur } = await this.requests.write<{ Erreur?: unknown }>('inscription/', {
      parent: '0',
      gender,
      name,
      lname,
      birthdate,
      ville: this.places.gouv()?.id_location,
      delegation: this.places.delegation()?.id_location,
      phone: nationalNumber(tel, tunisia),
      email,
      password: pwd.trim(),
    });
    // Undefined and null both mean that there is no error; any other value is a refusal and is
    // turned into text.
    if (Erreur != null) {
      const reason = String(Erreur);
      // A reason that contains "exist", in capitals or not, gives the fixed French text; any other
      // is shown as it came.
      this.refused.set(/exist/i.test(reason) ? 'E-mail déja existe' : reason);
      // The e-mail and the password belong to this step, so a refused address can be changed at
      // once.
      this.index.set(0);
      return;
    }
    // Awaited before closing, so that whoever waits for this panel finds the five tokens in the
    // device store. `refill` doesn't touch the `coins` signal.
    await this.slotPurse.refill();
    await this.popUp.close(true);
  }

  protected back(): void {
    const index = this.index();
    if (index === 0) void this.popUp.close();
    else this.index.set(index === 2 ? 1 : 0);
  }
}
