/*
 * Lets the user choose a class of medications and a sub-class, and emits the pair when the button
 * is tapped. The classes are loaded on creation, and until they arrive the template shows
 * placeholders, or a retry after a failure. The parent supplies the table of sub-classes and the
 * choice of the search before, which both selects start from. Choosing a class decides which
 * sub-classes are offered, and that second select appears when there is more than one.
 */
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { texts } from '../../core/language.service';
import { Reading } from '../../core/reading';
import type { MedicineClasses, SubClassTable } from '../../records/pharmaceutical';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { Medicines } from '../medicines.service';

/**
 * Besides a name from the data, ss_class can be "Divers", a fixed option of the second select.
 */
export interface ClassChoice {
  /** A class's id, "" for all. */
  class: string;
  /** A sub-class's name, "" for all. */
  ss_class: string;
}

/** Narrows the medications to a class, and within it to a sub-class. */
@Component({
  selector: 'app-filter-more-med',
  imports: [IonButton, IonSelect, IonSelectOption, LoadFailedComponent],
  template: `
    <h2>{{ texts().Chercher }}</h2>
    @if (data.value()) {
      <ion-select
        class="framed"
        interface="action-sheet"
        labelPlacement="floating"
        [label]="texts().Classes"
        [cancelText]="controls().annuler"
        [value]="selectedClass()"
        (ionChange)="selectClass($event.detail.value)"
      >
        <ion-select-option value="">{{ controls().tous }}</ion-select-option>
        @for (item of classes(); track item.id_class) {
          <ion-select-option [value]="item.id_class">{{ item.title }}</ion-select-option>
        }
      </ion-select>
      @if (Filtersousclasses().length > 1) {
        <ion-select
          class="framed"
          interface="action-sheet"
          labelPlacement="floating"
          [label]="texts().Sousclasses"
          [cancelText]="controls().annuler"
          [value]="seletedLabo()"
          (ionChange)="seletedLabo.set($event.detail.value)"
        >
          <ion-select-option value="">{{ controls().tous }}</ion-select-option>
          <ion-select-option value="Divers">{{ texts().Divers }}</ion-select-option>
          @for (name of names(); track $index) {
            <ion-select-option [value]="name">{{ name }}</ion-select-option>
          }
        </ion-select>
      }
      <ion-button expand="block" (click)="Chercher.emit({ class: selectedClass(), ss_class: seletedLabo() })">{{
        texts().Trouver
      }}</ion-button>
    } @else if (data.failed()) {
      <app-load-failed (again)="load()" />
    } @else {
      <div class="skeleton"></div>
      <div class="skeleton"></div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
    }
    .skeleton {
      block-size: calc(3.75rem + 2px);
      margin: 0;
      border-radius: var(--radius-small);
    }
  `,
})
export class FilterMoreMedComponent {
  private readonly medicines = inject(Medicines);

  /** The class and the sub-class of the search before. */
  readonly classe = input('');
  readonly labo = input('');
  /**
   * Sub-classes by the title of their class, not by its id.
   */
  readonly SousCatg = input<SubClassTable>({});
  readonly Chercher = output<ClassChoice>();

  protected readonly controls = texts('controls');
  protected readonly texts = texts('Medicament');
  protected readonly data = new Reading<MedicineClasses>();
  protected readonly classes = computed(() => this.data.value()?.classes ?? []);
  /**
   * Starts from the input yet can be set by the select; if the parent passes another value, that
   * one replaces the user's choice.
   */
  protected readonly selectedClass = linkedSignal(() => this.classe());
  protected readonly seletedLabo = linkedSignal(() => this.labo());
  /** The sub-classes of the chosen class; without one, all. */
  protected readonly Filtersousclasses = computed(() => {
    // No class is found for "", nor while the classes are still loading.
    const chosen = this.classes().find(({ id_class }) => id_class === this.selectedClass());
    // A class missing from the table gets an empty list and so no second select; it doesn't fall
    // back to all sub-classes. Id "8", for example, is first turned into its title, and the title
    // is the key.
    return chosen ? (this.SousCatg()[chosen.title] ?? []) : (this.data.value()?.sousclasses ?? []);
  });
  /**
   * Entries can be plain strings, objects or null. From [{ Sous_Classe: 'Pénicillines' },
   * 'Neuroleptiques', null] come the two names, as the filter drops null and empty ones.
   */
  protected readonly names = computed(() =>
    this.Filtersousclasses()
      .map((entry) => (typeof entry === 'string' ? entry : entry?.Sous_Classe))
      .filter((name) => !!name),
  );

  constructor() {
    this.load();
  }

  /**
   * Serves the constructor and the retry alike; the template follows data, so nothing is awaited.
   */
  protected load(): void {
    void this.data.read(this.medicines.classes());
  }

  /**
   * Another class makes the chosen sub-class meaningless, so it is cleared: "7" with
   * "Pénicillines" followed by "8" emits class "8" and ss_class "". Going back to all classes
   * keeps it, since the list without a class spans them all.
   */
  protected selectClass(id: string): void {
    this.selectedClass.set(id);
    if (id) this.seletedLabo.set('');
  }
}
