import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { calendarOutline } from 'ionicons/icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { Places } from '../../account/places';
import { digitsOf } from '../../core/letters';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { Requests } from '../../core/requests.service';
import { underWay } from '../../core/under-way';
import type { LocationRecord } from '../../records/doctor-search';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { StepTitleDirective } from '../../ui/bars/step-title.directive';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { SlotPurse } from '../slot-machine/slot-purse';

/** A patient's sign-up in three steps, for five tokens. It doesn't sign him in. */
@Component({
  selector: 'app-quenna-create-account',
  imports: [IonButton, IonContent, IonIcon, IonSelect, IonSelectOption, NgTemplateOutlet, PageHeaderComponent, StepTitleDirective, TextFieldComponent],
  templateUrl: './quenna-create-account.component.html',
  styleUrl: './quenna-create-account.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class QuennaCreateAccountComponent {
  private readonly popUps = inject(PopUps);
  private readonly purse = inject(SlotPurse);
  private readonly requests = inject(Requests);
  readonly popUp = inject<PopUp<boolean>>(PopUp);

  protected readonly places = new Places();
  protected readonly person = signal({ email: '', pwd: '', sexe: '', nom: '', prenom: '', tel: '', naissance: '', gouv: null as LocationRecord | null, deleg: null as LocationRecord | null });
  protected readonly index = signal<0 | 1 | 2>(0);
  /** The steps whose button was pressed show what is missing. */
  protected readonly submitted = signal<readonly number[]>([]);
  protected readonly checked = signal(false);
  /** Why the server has refused the account. */
  protected readonly refused = signal('');
  protected readonly icon = calendarOutline;
  /** The lists open outside this panel. */
  protected readonly sending = underWay();

  private readonly missing = computed(() => {
    const { email, pwd, sexe, nom, prenom, tel, naissance, gouv, deleg } = this.person();
    return [
      { email: !email, pwd: !pwd.trim() },
      { sexe: !sexe, nom: !nom, prenom: !prenom, tel: digitsOf(tel).length !== 8, naissance: !naissance },
      { gouv: !gouv, deleg: !deleg },
    ].map((fields) => new Set(Object.entries(fields).flatMap(([name, empty]) => (empty ? [name] : []))));
  });

  constructor() {
    void this.places.getLocation();
  }

  protected set(values: Partial<ReturnType<typeof this.person>>): void {
    this.person.update((person) => ({ ...person, ...values }));
  }

  protected wrong(field: string): boolean {
    return this.missing().some((fields, index) => this.submitted().includes(index) && fields.has(field));
  }

  protected async next(): Promise<void> {
    const index = this.index();
    this.submitted.update((steps) => [...steps, index]);
    if (this.missing()[index]?.size) return;
    if (index === 2) await this.sending.run(() => this.inscription());
    else {
      this.index.set(index === 0 ? 1 : 2);
      if (index === 1) void this.places.getLocation();
    }
  }

  private async inscription(): Promise<void> {
    const { email, pwd, sexe: gender, nom: name, prenom: lname, tel, naissance: birthdate, gouv, deleg } = this.person();
    const { Erreur } = await this.requests.write<{ Erreur?: unknown }>('inscription/', {
      parent: '0', gender, name, lname, birthdate, ville: gouv?.id_location, delegation: deleg?.id_location, phone: digitsOf(tel), email, password: pwd.trim(),
    });
    if (Erreur != null) {
      const reason = String(Erreur);
      this.refused.set(/exist/i.test(reason) ? 'E-mail déja existe' : reason);
      this.index.set(0);
      return;
    }
    await this.purse.refill();
    await this.popUp.close(true);
  }

  protected changeloc(gouv: LocationRecord): void {
    this.set({ gouv, deleg: null });
    void this.places.changeloc(gouv);
  }

  protected async showPicker(): Promise<void> {
    const naissance = await this.popUps.popover(() => import('../../ui/dates/date-choice/date-choice.component').then((m) => m.DateChoiceComponent), {
      start: '1999-12-12', latest: new Date().toISOString().slice(0, 10), labels: { annuler: 'Annuler', valider: 'Valider' },
    }, undefined, 'wide').closed;
    if (naissance) this.set({ naissance });
  }

  protected back(): void {
    const index = this.index();
    if (index === 0) void this.popUp.close();
    else this.index.set(index === 2 ? 1 : 0);
  }
}
