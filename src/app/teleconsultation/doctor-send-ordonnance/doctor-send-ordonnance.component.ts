/*
 * Renders a page header as the content of a pop-up, marked French and left to right whatever
 * language the app speaks; the opener has to give the teleconsultation's id and its patient.
 */
import { Component, inject, input } from '@angular/core';
import { PopUp } from '../../core/pop-ups.service';
import type { RecordId, TeleconsultDocumentEntry, TeleconsultPatient } from '../../records/teleconsult';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** The doctor sends documents with a teleconsultation. Closes with those that were sent. */
@Component({
  selector: 'app-doctor-send-ordonnance',
  imports: [PageHeaderComponent],
  template: `<app-page-header />`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorSendOrdonnanceComponent {
  readonly popUp = inject<PopUp<readonly TeleconsultDocumentEntry[]>>(PopUp);
  readonly id = input.required<RecordId>();
  /**
   * Just the login id is asked for, so a whole patient record fits as well as an object with this
   * one field.
   */
  readonly patient = input.required<Pick<TeleconsultPatient, 'id_login'>>();
}
