/*
 * Closes its pop-up with a patient record, either one that was found or one put together from the
 * form. Typed search text goes to this component's own `PatientSearch` and also into the new
 * patient's fields, so a search without a match needn't be typed again. Both ways end in
 * `ClosePopover`.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { personCircleOutline } from 'ionicons/icons';
import { PopUp } from '../../../core/pop-ups.service';
import type { PatientRecord } from '../../../records/agenda';
import { SearchNameDirective } from '../../../ui/fields/search-name.directive';
import { TextFieldComponent } from '../../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../../ui/pictures/ion-icon';
import { isPhone, PatientSearch } from '../../patient-search';

/** Picks one of the practice's patients, or takes down a new one with up to two phone numbers. */
@Component({
  selector: 'app-patients',
  imports: [IonButton, IonIcon, IonProgressBar, IonSearchbar, SearchNameDirective, TextFieldComponent],
  providers: [PatientSearch],
  templateUrl: './patients.component.html',
  styleUrls: ['../../picker.css', './patients.component.css'],
  host: { dir: 'ltr', lang: 'fr' },
})
export class PatientsComponent {
  readonly popUp = inject<PopUp<PatientRecord>>(PopUp);

  protected readonly icon = personCircleOutline;
  protected readonly found = inject(PatientSearch);
  protected readonly nom = signal('');
  protected readonly tel1 = signal('');
  protected readonly tel2 = signal('');

  protected getItems(typed: string | null | undefined): void {
    const text = typed ?? '';
    // Blank text leaves the fields alone, so emptying the search keeps a name or number already
    // taken over.
    if (text.trim()) (isPhone(text) ? this.tel1 : this.nom).set(text);
    void this.found.search(text);
  }

  protected tunisian({ country }: PatientRecord): boolean {
    // A record without a country gives undefined here and counts as not Tunisian.
    return country?.toLowerCase() === 'tn';
  }

  protected ClosePopover(patient: PatientRecord): void {
    void this.popUp.close(patient);
  }

  protected ClosePopoverADD(event: Event): void {
    event.preventDefault();
    // Without a name and a first number nothing happens and the pop-up stays open. An empty second
    // number is passed on as null.
    if (this.nom() && this.tel1()) this.ClosePopover({ name: this.nom(), phone: this.tel1(), phone2: this.tel2() || null });
  }
}
