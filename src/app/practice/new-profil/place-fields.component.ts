/*
 * Lets the doctor choose a governorate and then one of its delegations, and writes both into the
 * form held by `ProfileEditor`. A change of governorate, from here or from a newly read record,
 * triggers an effect that loads the matching delegations into a `Reading`, which the template
 * lists. Until one is chosen, the editor counts the practice as without a place and the template
 * says so.
 */
import { Component, computed, effect, inject, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Reading } from '../../core/reading';
import { Requests } from '../../core/requests.service';
import type { LocationRecord } from '../../records/doctor-search';
import { ProfileEditor } from './profile-editor.service';

/** The governorate and the delegation of the practice. */
@Component({
  selector: 'app-place-fields',
  imports: [IonButton, IonSelect, IonSelectOption],
  template: `
    <ion-select
      class="framed"
      interface="action-sheet"
      labelPlacement="floating"
      cancelText="Annuler"
      label="Gourvernorat"
      [value]="text(place().gouv)"
      (ionChange)="setGouverat($event.detail.value)"
    >
      @for (place of gouvernorats.value(); track place.id_location) {
        <ion-select-option [value]="text(place.id_location)">{{ place.name }}</ion-select-option>
      }
    </ion-select>
    @let none = !delegations.value()?.length;
    <ion-select
      class="framed"
      interface="action-sheet"
      labelPlacement="floating"
      cancelText="Annuler"
      label="Délégation"
      [class.wrong]="profileEditor.placeless()"
      [value]="text(place().delegation)"
      [disabled]="none"
      [attr.aria-disabled]="none"
      (ionChange)="setDelegation($event.detail.value)"
    >
      @for (place of delegations.value(); track place.id_location) {
        <ion-select-option [value]="text(place.id_location)">{{ place.name }}</ion-select-option>
      }
    </ion-select>
    @if (gouvernorats.failed() || delegations.failed()) {
      <ion-button fill="outline" (click)="load()">Réessayer</ion-button>
    } @else if (profileEditor.placeless()) {
      <p class="field-error" role="alert">Choisissez la délégation</p>
    }
  `,
  styleUrl: './fields.css',
})
export class PlaceFieldsComponent {
  protected readonly profileEditor = inject(ProfileEditor);
  private readonly requests = inject(Requests);
  protected readonly place = computed(() => this.profileEditor.form().place);
  /**
   * Kept apart from `place` so that choosing a delegation, which replaces the whole object,
   * doesn't start the effect again: the governorate's value is still the same.
   */
  private readonly gouv = computed(() => this.place().gouv);

  protected readonly gouvernorats = new Reading<readonly LocationRecord[]>();
  /** The delegations of the chosen governorate. */
  protected readonly delegations = new Reading<readonly LocationRecord[]>();

  constructor() {
    // Tracks the governorate alone. `load` reads other signals as well, such as the list it fills,
    // and without `untracked` their changes would run it again.
    effect(() => {
      this.gouv();
      untracked(() => void this.load());
    });
  }

  /**
   * Ids come as numbers or texts, and the select compares by value: 11 has to become `11` on both
   * sides to be shown as chosen. Null becomes empty text.
   */
  protected text(id: string | number | null): string {
    return String(id ?? '');
  }

  protected setGouverat(gouv: string): void {
    // The delegation goes in the same edit, so the form never pairs the new governorate with a
    // delegation of the old one.
    this.profileEditor.edit({ place: { gouv, delegation: null } });
    // Empties the old list at once, which disables the second select until the new delegations
    // arrive.
    this.delegations.value.set([]);
  }

  protected setDelegation(delegation: string): void {
    this.profileEditor.edit({ place: { gouv: this.gouv(), delegation } });
  }

  /** Asks for the governorates and for the delegations, where they are missing. */
  protected async load(): Promise<void> {
    // Governorates have parent 0 and are read until they are there once. The delegations below are
    // read on each call, as they depend on the choice.
    if (!this.gouvernorats.value()) void this.gouvernorats.read(this.getLocation(0));
    const gouv = this.gouv();
    // Without a governorate there is nothing to ask for, and the empty list stands in for the
    // answer.
    const found = gouv ? await this.delegations.read(this.getLocation(gouv)) : [];
    // Where a governorate has no delegations, a save waits for none.
    if (found?.length === 0 && this.profileEditor.placeless()) this.setDelegation('');
  }

  private getLocation(parent: string | number): Promise<LocationRecord[]> {
    return this.requests.list('locations/', { country: this.profileEditor.pays(), parent });
  }
}
