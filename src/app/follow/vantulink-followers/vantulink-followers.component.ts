/*
 * Loads the followers once on opening and shows them as rows, or a skeleton, a failure notice or
 * an empty state in their place. The request goes through `followrs`, whose `failed`, `busy` and
 * `value` decide what is drawn, asked in that order. The failure notice and the empty state both
 * call `getFollows` again, so a retry takes the same path as the first load.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { peopleOutline } from 'ionicons/icons';
import { Reading } from '../../core/reading';
import type { FollowerRecord } from '../../records/follower';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { Followers } from '../followers.service';
import { FollowerRowComponent } from './follower-row.component';

/** The patients who follow the doctor. */
@Component({
  selector: 'app-vantulink-followers',
  imports: [EmptyStateComponent, FollowerRowComponent, IonContent, LoadFailedComponent, PageHeaderComponent, SkeletonListComponent],
  template: `
    <app-page-header title="Liste des abonnées" />
    <ion-content>
      <div class="column" role="region" tabindex="0" aria-label="Abonnés">
        @if (followrs.failed()) {
          <app-load-failed (again)="getFollows()" />
        } @else if (followrs.busy()) {
          <app-skeleton-list [rows]="8" />
        } @else {
          @for (follower of followrs.value(); track $index) {
            <app-follower-row class="card" [follower]="follower" />
          } @empty {
            <app-empty-state
              animate.enter="fadeIn"
              animate.leave="fadeOut"
              [icon]="icon"
              title="Votre liste est vide"
              text="Votre liste des abonnées est vide"
              action="Actualiser"
              (act)="getFollows()"
            />
          }
        }
      </div>
    </ion-content>
  `,
  styles: `
    .card {
      display: flex;
      padding-block: var(--space-3);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class VantulinkFollowersComponent {
  private readonly followers = inject(Followers);
  /**
   * The rows and the empty state are reached only when the reading has neither failed nor is busy,
   * so an empty list isn't announced while the answer is still awaited.
   */
  protected readonly followrs = new Reading<readonly FollowerRecord[]>();
  protected readonly icon = peopleOutline;

  constructor() {
    // A constructor can't wait, so the promise is let go with `void` and the outcome reaches the
    // template through `followrs`.
    void this.getFollows();
  }

  protected async getFollows(): Promise<void> {
    await this.followrs.read(this.followers.getFollows());
  }
}
