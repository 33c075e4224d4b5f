/*
 * Shows two dependent lists, governorate and delegation, and keeps no choice of its own: the
 * selects read and write the signals of the injected `Places`. A chosen governorate goes to
 * `changeloc`, which clears the delegation and asks for the new list. Taps and the closing of the
 * first list ask again, which helps after a failure because choosing the same governorate brings
 * no change event.
 */
import { Component, inject, input } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { LocationRecord } from '../../records/doctor-search';
import { Places } from './places';

/** Where a new patient lives, among the fields of a sign-up. */
@Component({
  selector: 'app-place-choice',
  imports: [IonSelect, IonSelectOption],
  template: `
    <ion-select
      class="framed"
      interface="action-sheet"
      labelPlacement="floating"
      [label]="texts().Ville"
      [cancelText]="texts().annuler"
      [interfaceOptions]="{ header: texts().Ville }"
      [class.wrong]="marked() && !places.gouv()"
      [value]="places.gouv()"
      (ionChange)="places.changeloc($event.detail.value)"
      (click)="places.getLocation()"
      (ionDismiss)="places.getDelegation()"
    >
      @for (place of places.gouvernorats(); track place.id_location) {
        <ion-select-option [value]="place">{{ nameOf()(place) }}</ion-select-option>
      }
    </ion-select>
    @let closed = !openSelects() && !places.delegations().length && !places.missing();
    <ion-select
      class="framed"
      interface="action-sheet"
      labelPlacement="floating"
      [label]="texts().Delegation"
      [cancelText]="texts().annuler"
      [interfaceOptions]="{ header: texts().Delegation }"
      [class.wrong]="marked() && !places.delegation()"
      [disabled]="closed"
      [attr.aria-disabled]="closed"
      [value]="places.delegation()"
      (ionChange)="places.delegation.set($event.detail.value)"
      (click)="places.getDelegation()"
    >
      @for (place of places.delegations(); track place.id_location) {
        <ion-select-option [value]="place">{{ nameOf()(place) }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: ':host { display: contents }',
})
export class PlaceChoiceComponent {
  /**
   * No provider is listed here, so a surrounding injector must supply it; whoever shares that
   * instance reads the choice from it, as there is no output.
   */
  protected readonly places = inject(Places);
  readonly texts = input.required<{ Ville: string; Delegation: string; annuler: string }>();
  /**
   * The input holds a function, so the template calls twice: `nameOf()` reads it, `(place)` gives
   * the name.
   */
  readonly nameOf = input.required<(place: LocationRecord) => string>();
  /** The delegations can be opened before there are any. */
  readonly openSelects = input(false);
  /** Shows what is missing. */
  readonly marked = input(false);

  constructor() {
    // Asked for early, so that the list may be there before the first tap; the tap's own call does
    // nothing while this one is busy or once places have come.
    void this.places.getLocation();
  }
}
