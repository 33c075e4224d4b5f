/*
 * Shows the followed doctors as cards and passes what is done to them on to VantuLinkService. The
 * list is the service's own signal, so a `set` or `update` here changes it for all who read it.
 * Cards come first in the template: only an empty list looks at `loaded`, where true gives the
 * empty state, false the retry and anything else the skeleton. The header's back button closes the
 * pop-up with `change`, which tells the opener whether the order was touched.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { addOutline, peopleOutline } from 'ionicons/icons';
import { LanguageService, texts } from '../../core/language.service';
import { PopUp } from '../../core/pop-ups.service';
import type { FollowRecord } from '../../records/follow';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { FavorisSlideComponent } from '../favoris-slide/favoris-slide.component';
import { orderFollows } from '../follow-record';
import type { MuteChoice } from '../menu-vantulink/menu-vantulink.component';
import { VantuLinkService } from '../vantu-link.service';

/** All doctors whom the patient follows. It works on the app's own list: every screen that shows it follows at once. */
@Component({
  selector: 'app-vantulink',
  imports: [
    EmptyStateComponent,
    FavorisSlideComponent,
    IonButton,
    IonContent,
    IonIcon,
    LoadFailedComponent,
    PageHeaderComponent,
    SkeletonListComponent,
  ],
  template: `
    <app-page-header [title]="specialities().Doctors" [ownBack]="true" (back)="popUp.close({ change })">
      <ion-button [attr.aria-label]="menu().add" (click)="ScanQrVantulink()"
        ><ion-icon slot="icon-only" [icon]="icons.addOutline"
      /></ion-button>
    </app-page-header>
    <ion-content>
      <div class="column">
        @for (follow of favoris(); track follow.id_doctor) {
          <app-favoris-slide
            animate.enter="fadeIn"
            animate.leave="fadeOut"
            [dir]="dir()"
            [index]="$index"
            [follow]="follow"
            [actions]="true"
            (toggleReorder)="toggleReorderStatus(follow)"
            (OnDelete)="onDelete(follow)"
            (OnMuteNotifs)="onMuteNotifs(follow, $event)"
          />
        } @empty {
          @switch (loaded()) {
            @case (true) {
              <app-empty-state
                [icon]="icons.peopleOutline"
                [title]="listing().vide_title"
                [text]="listing().vide_descp"
                [action]="listing().vide_button"
                (act)="ScanQrVantulink()"
              />
            }
            @case (false) {
              <app-load-failed (again)="load()" />
            }
            @default {
              <app-skeleton-list />
            }
          }
        }
      </div>
    </ion-content>
  `,
})
export class VantulinkComponent {
  private readonly vantuLink = inject(VantuLinkService);
  readonly popUp = inject<PopUp<{ change: boolean }>>(PopUp);
  protected readonly favoris = this.vantuLink.favorisList;
  protected readonly loaded = this.vantuLink.loaded;

  protected readonly dir = inject(LanguageService).direction;
  protected readonly listing = texts('vantulink_listing');
  protected readonly specialities = texts('speciality');
  protected readonly menu = texts('menu_vantulink');
  protected readonly icons = { addOutline, peopleOutline };
  /** Another doctor leads the list. */
  protected change = false;

  /**
   * A `loaded` of false counts as not loaded too, so opening the list after a failure asks again.
   */
  constructor() {
    // A patient who has signed in on another page hasn't seen the home yet, which loads the list.
    if (!this.loaded()) this.load();
  }

  /** The home, where there is one, asks for the list, and for what its doctors have published. */
  protected load(): void {
    // `observed` tells whether anyone is subscribed to the subject. Without a subscriber the event
    // would be lost and no list would come, so it is then fetched directly. The rejection is
    // dropped because the template goes by `loaded`, not by this call.
    if (this.vantuLink.favoris.observed) this.vantuLink.favoris.next({ doctor: '' });
    else void this.vantuLink.getFollowers().catch(() => null);
  }

  /** The list stays open unless a doctor is added. */
  protected async ScanQrVantulink(): Promise<void> {
    if (await this.vantuLink.scan()) await this.popUp.close();
  }

  protected toggleReorderStatus(first: FollowRecord): void {
    this.favoris.update((follows) => orderFollows(follows, first));
    // Not set back while the list is open, so it is true on closing even if a later tap restores
    // the old order.
    this.change = true;
  }

  /** The doctor's card goes at once, and comes back when the server did not agree. */
  protected async onDelete(follow: FollowRecord): Promise<void> {
    const before = this.favoris();
    // Doctors are compared by reference, so `follow` must be the very object in the list; an equal
    // copy would take nothing away.
    const without = before.filter((one) => one !== follow);
    this.favoris.set(without);
    await this.vantuLink.removeFavoris(follow.id_doctor).catch(() => {
      // The old list is put back only if the current one is still the array that was set above. If
      // something has replaced it meanwhile, such as a second deletion, the newer list stays and
      // isn't overwritten with an outdated one.
      if (this.favoris() === without) this.favoris.set(before);
    });
  }

  protected async onMuteNotifs({ id_doctor }: FollowRecord, { mute, hours }: MuteChoice): Promise<void> {
    // The choice goes out as 1 for mute and 0 otherwise, with the hours beside it. The catch keeps
    // a refusal from becoming an unhandled rejection.
    await this.vantuLink.MuteNotifications(id_doctor, mute ? 1 : 0, hours).catch(() => undefined);
  }
}
