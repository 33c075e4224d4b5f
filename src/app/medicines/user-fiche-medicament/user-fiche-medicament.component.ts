import { Component, input, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { PharmaceuticalRecord } from '../../records/pharmaceutical';
import { PopUp } from '../../core/pop-ups.service';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** The sheet of a medication. */
@Component({
  selector: 'app-user-fiche-medicament',
  imports: [IonContent, PageHeaderComponent],
  template: `
    <app-page-header [title]="id().name" [ownBack]="true" (back)="popUp.close()" />
    <ion-content>
      <div class="column">
        <div class="card">
          <h2>{{ id().name }}</h2>
          <p>{{ id().Forme }} {{ id().Presentation }}</p>
          <p class="soft">{{ id().dci }}</p>
          <p>{{ id().Indication }}</p>
        </div>
      </div>
    </ion-content>
  `,
})
export class UserFicheMedicamentComponent {
  readonly id = input.required<PharmaceuticalRecord>();
  protected readonly popUp = inject(PopUp);
}
