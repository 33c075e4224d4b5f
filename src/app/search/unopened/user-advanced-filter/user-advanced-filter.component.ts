import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CloseBarComponent } from '../../../ui/panels/close-bar/close-bar.component';

/** The advanced filter of the teleconsultation doctors: it holds no control yet. */
@Component({
  selector: 'app-user-advanced-filter',
  imports: [CloseBarComponent, IonContent],
  template: `
    <app-close-bar />
    <ion-content />
  `,
})
export class UserAdvancedFilterComponent {}
