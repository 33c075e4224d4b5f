import { Component, inject } from '@angular/core';
import { texts } from '../../core/language.service';
import { RdvdetailsComponent } from '../rdvdetails/rdvdetails.component';
import { JoinVisit } from './join-visit';

/** Shows a visitor who opened an invitation what it is for. */
@Component({
  selector: 'app-invitation-step',
  imports: [RdvdetailsComponent],
  template: `
    @if (visit.rdv(); as rdv) {
      <section class="column" tabindex="0" [attr.aria-label]="texts().Salle">
        <h1>{{ rdv.type_paiement === 'F' ? texts().planifieAvecGratuit : texts().planifieAvec }}</h1>
        <app-rdvdetails [rdv]="rdv" />
      </section>
    }
  `,
  styleUrl: './steps.css',
  // The card has no other around it: it is as wide as those of the next steps.
  styles: `
    .column {
      padding: 0;
    }
  `,
})
export class InvitationStepComponent {
  protected readonly visit = inject(JoinVisit);
  protected readonly texts = texts('user-telemed');
}
