/*
 * Renders a page header titled “Fiche patient” and nothing else, marked as French and left to
 * right whatever language the app is in.
 */
import { Component, input } from '@angular/core';
import type { RecordId } from '../../records/teleconsult';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** The doctor's file of a teleconsultation. */
@Component({
  selector: 'app-telemed-fiche-patient',
  imports: [PageHeaderComponent],
  template: `<app-page-header title="Fiche patient" />`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class TelemedFichePatientComponent {
  readonly id = input.required<RecordId>();
}
