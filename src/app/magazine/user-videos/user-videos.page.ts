/*
 * Shows videos in two tabs, the signed-in doctor's own and everybody's. Each tab has a paged list
 * of its own, and both are started when the component is created. The footer's tabs write the
 * chosen id into tab, from which shown picks the list that the template draws. Both lists fetch
 * through getVideos, which differs between them in the fields it sends.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { videocamOutline } from 'ionicons/icons';
import { DoctorAccount } from '../../core/doctor-account.service';
import { Requests } from '../../core/requests.service';
import { VideoCardsComponent } from '../../doctors/video-cards.component';
import { Videos } from '../../doctors/videos.service';
import type { VideoItem } from '../../records/video';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { EmptyStateComponent } from '../../ui/lists/empty-state/empty-state.component';
import { PagedList } from '../../ui/lists/paged-list/paged-list';
import { PagedListComponent } from '../../ui/lists/paged-list/paged-list.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';

type TabId = 'mine' | 'all';

/** The doctors' videos, the signed-in doctor's own first; a page, and a panel over his settings. */
@Component({
  selector: 'app-user-videos',
  imports: [
    EmptyStateComponent,
    IonContent,
    IonFooter,
    PagedListComponent,
    PageHeaderComponent,
    SkeletonListComponent,
    TabsComponent,
    VideoCardsComponent,
  ],
  template: `
    <app-page-header picture="assets/accueil/video.svg" title="Vidéos" />
    <ion-content>
      <div class="column" role="tabpanel" [attr.aria-label]="tab() === 'mine' ? 'Mes vidéos' : 'Vidéos'">
        @let list = shown();
        <app-paged-list [list]="list">
          <app-video-cards [videos]="list.rows()" />
          <app-skeleton-list skeleton [pictures]="true" />
          <app-empty-state [icon]="icon" title="Aucune vidéo..." />
        </app-paged-list>
      </div>
    </ion-content>
    <ion-footer><app-tabs [tabs]="tabs" [(chosen)]="tab" /></ion-footer>
  `,
  styles: `
    app-paged-list {
      gap: var(--space-4);
    }
    ion-footer {
      padding-block-end: env(safe-area-inset-bottom);
      background: var(--vantu-card);
    }
  `,
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserVideosPage {
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly requests = inject(Requests);
  private readonly videoService = inject(Videos);
  protected readonly icon = videocamOutline;
  /**
   * The const assertion keeps the ids as the literals "mine" and "all"; without it they would
   * widen to string and no longer match TabId.
   */
  protected readonly tabs = (['mine', 'all'] as const).map((id) => ({
    id,
    name: id === 'mine' ? 'Mes vidéos' : 'Vidéos',
    icon: 'assets/accueil/video.svg',
  }));
  /**
   * Bound both ways to the tabs in the footer, so a tap there changes it and shown follows.
   */
  protected readonly tab = signal<TabId>('mine');

  /**
   * The request names the doctor and no page, so his videos are asked for in one go. No number of
   * rows can fill a page of infinite size.
   */
  private readonly mesvideos = new PagedList<VideoItem>(
    () => {
      // Read at each load rather than once, so a restart takes the id that holds at that moment.
      const id_doctor = this.doctorAccount.id;
      // Without a doctor's id the server would give everybody's videos.
      return id_doctor ? this.getVideos({ id_doctor }) : Promise.resolve([]);
    },
    { pageSize: Infinity },
  );

  private readonly videos = new PagedList<VideoItem>((page) => this.getVideos({ page }));
  /**
   * Yields the list itself and not its rows. Changing tabs therefore swaps one list for the other,
   * and each keeps what it has already loaded.
   */
  protected readonly shown = computed(() => (this.tab() === 'mine' ? this.mesvideos : this.videos));

  /**
   * Both start at once, so the second tab needn't wait for its first tap to begin loading.
   */
  constructor() {
    void this.mesvideos.restart();
    void this.videos.restart();
  }

  /**
   * Takes either a doctor's id or a page number, never both, and passes the server's rows through
   * the video service to get the items to show.
   */
  private async getVideos(fields: { id_doctor: string } | { page: number }) {
    return this.videoService.items(await this.requests.list('live/', fields));
  }
}
