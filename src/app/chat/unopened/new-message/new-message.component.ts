import { Component } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { SearchNameDirective } from '../../../ui/fields/search-name.directive';

/** Invites to name the person to write to. The practice's patients are known without their log-ins, so there is nothing to search yet. */
@Component({
  selector: 'app-new-message',
  imports: [IonSearchbar, SearchNameDirective],
  template: `
    <ion-searchbar placeholder="Entrez un nom ou un numéro téléphone" [debounce]="500" />
    <p class="small soft">Entrez le nom ou le numéro téléphone d'un patient ou d'un medecin pour créer une nouvelle conversation...</p>
  `,
  styles: `
    :host {
      display: block;
      block-size: 400px;
      padding: var(--space-4);
      overflow-y: auto;
    }
    p {
      padding: var(--space-4);
      text-align: center;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class NewMessageComponent {}
