/*
 * Offers a fixed set of magazine categories as a grid of tiles in two columns. A tap hands the
 * tile's id and title to go, which opens the magazine page with them in the query; nothing is
 * loaded here. The wording is fixed French, and the host says so through lang and dir, whatever
 * language the app is in.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import {
  bagHandleOutline,
  heartOutline,
  medkitOutline,
  newspaperOutline,
  nutritionOutline,
  peopleOutline,
  roseOutline,
  umbrellaOutline,
} from 'ionicons/icons';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The categories of the magazine as tiles, each of which opens its articles. */
@Component({
  selector: 'app-user-magazine-categorie',
  imports: [IonContent, IonIcon, PageHeaderComponent],
  template: `
    <app-page-header home title="Magazine" />
    <ion-content>
      <div class="column">
        @for (tile of tiles; track tile.id) {
          <button type="button" class="plain card" (click)="go(tile.id, tile.title)"
            ><ion-icon [icon]="tile.icon" />{{ tile.title }}</button
          >
        }
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      display: grid;
      grid-auto-rows: 1fr;
      grid-template-columns: repeat(2, minmax(0, 1fr));
    }
    button {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--space-3);
      font-weight: 600;
      text-align: center;
      hyphens: auto;
      overflow-wrap: anywhere;
    }
    ion-icon {
      padding: 20px;
      border-radius: 50%;
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent);
      font-size: 50px;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserMagazineCategoriePage {
  private readonly navigation = inject(NavController);
  /**
   * An id must consist of digits, since the magazine page shows all articles for anything else. It
   * also tracks the tiles in the template, so it may not occur twice.
   */
  protected readonly tiles = [
    { id: '1', title: 'Nutrition', icon: nutritionOutline },
    { id: '2', title: 'Psycho et Sexualité', icon: heartOutline },
    { id: '5', title: 'Grossesse', icon: peopleOutline },
    { id: '7', title: 'Santé', icon: medkitOutline },
    { id: '8', title: 'Beauté et Bien-être', icon: roseOutline },
    { id: '28', title: 'Actualité', icon: newspaperOutline },
    { id: '32', title: 'Couverture Médicale', icon: umbrellaOutline },
    { id: '35', title: 'ConsoVantu', icon: bagHandleOutline },
  ];

  protected go(id: string, title: string): void {
    // The magazine page expects one query parameter, data, holding JSON. The tile for Grossesse
    // sends {"id":"5","parent":"0","title":"Grossesse"}, of which that page reads the id to choose
    // its category.
    void this.navigation.navigateForward('/user-magasin', { queryParams: { data: JSON.stringify({ id, parent: '0', title }) } });
  }
}
