import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** The doctor's teleconsultations: requests, today, those to come, and the past ones. Fills the pane of its host. */
@Component({
  selector: 'app-doctor-telemed-agenda',
  imports: [IonContent],
  template: `<ion-content />`,
  host: { dir: 'ltr', lang: 'fr' },
})
export class DoctorTelemedAgendaComponent {}
