/*
 * Shows a menu of three cards and opens a pop-up for the one that is tapped. The template draws a
 * button for each entry of `configs` and calls that entry's `route`, which hands PopUps a loader
 * rather than a component. The loader imports its screen when it is run, so the menu can open
 * without the code of the screens behind it. No state is kept here, and nothing that a pop-up
 * returns is used.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { chatboxEllipsesOutline, chevronForward, peopleOutline, qrCodeOutline } from 'ionicons/icons';
import { PopUps } from '../../core/pop-ups.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** What a doctor can do for the patients who follow him. */
@Component({
  selector: 'app-vantulink-config',
  imports: [IonContent, IonIcon, PageHeaderComponent],
  template: `
    <app-page-header title="Vantulink" />
    <ion-content>
      <div class="column">
        @for (config of configs; track config.name) {
          <button type="button" class="plain card row" (click)="config.route()">
            <ion-icon class="sign" [icon]="config.icon" />
            <span class="grow"
              ><strong>{{ config.name }}</strong
              ><span class="soft">{{ config.descp }}</span></span
            >
            <ion-icon [icon]="forward" />
          </button>
        }
      </div>
    </ion-content>
  `,
  styles: `
    .card {
      display: flex;
    }
    .sign {
      flex: none;
      padding: var(--space-3);
      border-radius: var(--radius);
      background: var(--vantu-accent-soft);
      color: var(--vantu-accent);
      font-size: 26px;
    }
    strong,
    .soft {
      display: block;
    }
    strong {
      font-weight: 600;
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class VantulinkConfigComponent {
  private readonly popUps = inject(PopUps);
  protected readonly forward = chevronForward;
  /**
   * A new card needs only an entry here, since the template takes its icon, texts and action from
   * it. The names must differ from one another, because the list is tracked by `name`.
   */
  protected readonly configs = [
    {
      name: 'VantuLink QR',
      descp: 'Visualisez et activez votre code QR Vantulink',
      icon: qrCodeOutline,
      // The arrow function keeps `this` on the component although the template calls
      // `config.route()`; a plain function would get the entry as its `this` and find no `popUps`
      // there.
      route: () =>
        this.popUps.modal(() => import('../vantulink-preview/vantulink-preview.component').then((m) => m.VantulinkPreviewComponent)),
    },
    {
      name: 'Notifications personnalisées',
      descp: 'Envoyez des notifications personnalisées à vos abonnés',
      icon: chatboxEllipsesOutline,
      route: () =>
        this.popUps.modal(() => import('../vantulink-broadcast/vantulink-broadcast.component').then((m) => m.VantulinkBroadcastComponent)),
    },
    {
      name: 'Liste des abonnées',
      descp: 'Découvrez la liste de vos abonnés',
      icon: peopleOutline,
      route: () =>
        this.popUps.modal(() => import('../vantulink-followers/vantulink-followers.component').then((m) => m.VantulinkFollowersComponent)),
    },
  ];
}
