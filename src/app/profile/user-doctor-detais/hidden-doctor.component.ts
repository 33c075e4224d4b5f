/*
 * Takes the speciality and the governorate from the withheld doctor's own record and makes them
 * the query of the list page. The localised speciality serves the sentence and the button, and
 * also the page title when no name was given. It works both inside a pop-up and outside one: it
 * navigates first, then closes the pop-up if there is one.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { search } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import type { DoctorDetailsRecord } from '../../records/doctor-details';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** In the place of a withheld profile: the way to the other doctors of the speciality in the same governorate. */
@Component({
  selector: 'app-hidden-doctor',
  imports: [IonButton, IonIcon],
  template: `
    <h1 class="unseen">{{ local(doctor(), 'name') }}</h1>
    <img src="assets/img/icon.svg" alt="" width="80" height="80" />
    <p
      >{{ texts().find }} <b>{{ speciality() }}</b> {{ texts().a }} <b>{{ local(doctor(), 'gouvernorat') }}</b></p
    >
    <ion-button expand="block" (click)="toList()"><ion-icon slot="start" [icon]="search" />{{ speciality() }}</ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-5);
      max-inline-size: 480px;
      margin-inline: auto;
      padding: 12vh var(--space-5) 0;
      font-size: 1.125rem;
      text-align: center;
    }
    b {
      color: var(--vantu-accent);
    }
    ion-button {
      align-self: stretch;
    }
  `,
})
export class HiddenDoctorComponent {
  private readonly navigation = inject(NavController);
  /**
   * Null outside a pop-up; toList then skips the closing.
   */
  private readonly popUp = inject(PopUp, { optional: true });
  readonly doctor = input.required<DoctorDetailsRecord>();
  /** The title of the list of doctors. */
  readonly name = input('');

  protected readonly texts = texts('doc-detais');
  protected readonly search = search;
  /**
   * Taken off the service as a bare function, so it must not rely on being called on the service.
   */
  protected readonly local = inject(LanguageService).local;
  protected readonly speciality = computed(() => this.local(this.doctor(), 'speciality'));

  protected async toList(): Promise<void> {
    // Mind the new names: id is the id of the speciality, not of the doctor, and name is the
    // governorate's, not his.
    const { speciality_id: id, i_gouvernorat: id_location, gouvernorat: name, gouvernorat_ar: name_ar } = this.doctor();
    // Query parameters are flat text, so the place travels as JSON. Both its names go along, and
    // JSON.stringify drops a field that is undefined.
    const ville = JSON.stringify({ id_location, id_speciality: id, name, name_ar, parent: '0' });
    // The default name is an empty string, which || replaces with the speciality.
    await this.navigation.navigateForward('/user-doctor', { queryParams: { id, name: this.name() || this.speciality(), icon: '', ville } });
    await this.popUp?.close();
  }
}
