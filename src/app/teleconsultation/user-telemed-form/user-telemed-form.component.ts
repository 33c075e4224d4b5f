/*
 * Edits a small patient form that is read from the device's store and written back there under one
 * key. While it is edited each field is a string, age included; the number is made at saving and
 * turned back into text at loading. Whether something is missing is worked out from the current
 * values, but shown just after the first attempt to save.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { texts } from '../../core/language.service';
import { typedDecimal } from '../../core/letters';
import { PopUp, PopUps } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { DeviceStore } from '../../device/store';
import type { PatientForm } from '../../records/teleconsult';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { CloseBarComponent } from '../../ui/panels/close-bar/close-bar.component';

/**
 * The other three fields, rc, ma and remarque, may stay empty.
 */
const required = ['lname', 'fname', 'age', 'sexe', 'cs'] as const;
type Field = keyof PatientForm;

/** What a patient notes for his teleconsultations; it stays on the phone. */
@Component({
  selector: 'app-user-telemed-form',
  imports: [CloseBarComponent, IonButton, IonContent, IonSelect, IonSelectOption, TextFieldComponent],
  templateUrl: './user-telemed-form.component.html',
  styleUrl: './user-telemed-form.component.css',
})
export class UserTelemedFormComponent {
  private readonly device = inject(DeviceStore);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly content = viewChild.required(IonContent);

  protected readonly texts = texts('patientForm');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly fiche = signal<Record<Field, string>>({
    lname: '',
    fname: '',
    age: '',
    sexe: '',
    cs: '',
    rc: '',
    ma: '',
    remarque: '',
  });
  /** "Enregistrer" was tapped: what is missing is marked. */
  protected readonly submit = signal(false);
  protected readonly saving = underWay();
  /**
   * An age that cannot be read as a number counts as missing, just like an empty one. The values
   * are strings, so an age of '0' passes, and so does '0' as cs, which is one of its choices.
   */
  private readonly missing = computed(() =>
    required.filter((field) => !this.fiche()[field] || (field === 'age' && Number.isNaN(typedDecimal(this.fiche().age)))),
  );

  protected readonly genders = computed(() => [
    ['men', this.labels().homme],
    ['women', this.labels().femme],
    ['other', this.labels().autre],
  ]);
  protected readonly states = computed(() => [
    ['1', this.texts().Celibataire],
    ['2', this.texts().Marie],
    ['0', this.texts().Divorce],
  ]);
  /**
   * The constant types keep each field name exact, so it can be used as a key of the form.
   */
  protected readonly notes = computed(
    () =>
      [
        { field: 'ma', label: this.labels().antecedents, hint: '' },
        { field: 'rc', label: this.labels().raison, hint: this.texts().Renseignez },
        { field: 'remarque', label: this.labels().remarques, hint: this.texts().VosRemarques },
      ] as const,
  );

  constructor() {
    // With nothing stored the empty form stays. Otherwise the stored values lie over it, and age
    // comes last so that its text form wins over the stored number.
    void this.device
      .get('fiche-patient')
      .then((stored) => stored && this.fiche.update((fiche) => ({ ...fiche, ...stored, age: String(stored.age) })));
  }

  protected set(field: Field, value: string): void {
    // Makes a new object, so the values computed from the form run again.
    this.fiche.update((fiche) => ({ ...fiche, [field]: value }));
  }

  protected wrong(field: Field): boolean {
    // A mark goes away as soon as its field is filled, without another attempt to save.
    return this.submit() && this.missing().some((one) => one === field);
  }

  protected async save(): Promise<void> {
    this.submit.set(true);
    // Nothing is stored while a field is missing; the form scrolls to its top within 200 ms.
    if (this.missing().length) return this.content().scrollToTop(200);
    // Picked by name, so anything else that came along with the stored object is not written back.
    const { lname, fname, age, sexe, cs, rc, ma, remarque } = this.fiche();
    await this.saving.run(async () => {
      try {
        await this.device.set('fiche-patient', { lname, fname, age: typedDecimal(age), sexe, cs, rc, ma, remarque } as PatientForm);
      } catch {
        // Leaves before the success message and the closing, so the form stays open with what was
        // typed.
        return this.popUps.toast(this.texts().echec);
      }
      void this.popUps.toast(this.texts().transmited);
      await this.popUp.close();
    });
  }
}
