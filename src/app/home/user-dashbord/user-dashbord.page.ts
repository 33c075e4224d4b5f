import { Component, computed, effect, inject, Injector, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewDidEnter, ViewDidLeave, ViewWillEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { RealtimeChatService } from '../../chat/realtime-chat.service';
import { texts } from '../../core/language.service';
import { PatientAccount } from '../../core/patient-account.service';
import { Session } from '../../core/session.service';
import { SideMenus } from '../../core/side-menus.service';
import { UnreadCounts } from '../../core/unread-counts.service';
import { VersionCheck } from '../../core/version-check.service';
import { Connectivity } from '../../device/network';
import { VantuLinkService } from '../../follow/vantu-link.service';
import { MagazineCategories } from '../../magazine/magazine-categories.service';
import {
  chatbubbleEllipsesOutline,
  downloadOutline,
  menuOutline,
  notificationsOutline,
  personCircleOutline,
} from '../../ui/pictures/first-icons';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { logo } from '../../ui/pictures/logo';
import { HomeShortcuts } from '../home-shortcuts.service';
import { FollowedDoctorsComponent } from './followed-doctors.component';
import { FollowsFeed } from './follows-feed';
import { HomeContent } from './home-content';
import { HomeReading } from './home-reading';
import { HomeRestComponent } from './home-rest.component';
import { RatingRequest } from './rating-request';
import { ShortcutTilesComponent } from './shortcut-tiles.component';

const refreshTime = 2000;

/** The home of patients and visitors: the first screen that everybody sees. */
@Component({
  selector: 'app-user-dashbord',
  imports: [FollowedDoctorsComponent, HomeRestComponent, IonContent, IonIcon, IonRefresher, IonRefresherContent, ShortcutTilesComponent],
  providers: [FollowsFeed, HomeContent, HomeReading, RatingRequest],
  templateUrl: './user-dashbord.page.html',
  styleUrls: ['../../ui/bars/home-bar.css', './user-dashbord.page.css'],
})
export class UserDashbordPage implements ViewWillEnter, ViewDidEnter, ViewDidLeave {
  private readonly patientAccount = inject(PatientAccount);
  protected readonly auth = inject(Session);
  private readonly magazineCategories = inject(MagazineCategories);
  private readonly homeContent = inject(HomeContent);
  private readonly injector = inject(Injector);
  private readonly feed = inject(FollowsFeed);
  private readonly menus = inject(MenuController);
  private readonly navigation = inject(NavController);
  protected readonly unread = inject(UnreadCounts);
  protected readonly versions = inject(VersionCheck);
  protected readonly shortcuts = inject(HomeShortcuts);
  protected readonly sideMenus = inject(SideMenus);
  private readonly content = viewChild.required(IonContent);
  private inView = false;
  /** Another doctor is in front, and hasn't been shown yet. */
  private changed = false;

  protected readonly texts = texts('dashbord');
  protected readonly controls = texts('controls');
  protected readonly menu = texts('menu');
  protected readonly icons = { chatbubbleEllipsesOutline, downloadOutline, logo, menuOutline, notificationsOutline, personCircleOutline };
  protected readonly patient = computed(() => !!this.patientAccount.id);
  protected readonly firstlettre = computed(() => [...(this.patientAccount.medecinData()?.name ?? '')][0] ?? '-');
  /** It is known which blocks to keep a place for. */
  protected readonly placed = computed(() => !this.patient() || this.feed.expected() !== undefined);
  /** The first blocks can be seen: the rest may come. */
  protected readonly painted = signal(false);
  /** The page may be pulled down. */
  protected readonly Refresh = signal(true);

  constructor() {
    void inject(RatingRequest).rate();
    inject(VantuLinkService)
      .favoris.pipe(
        filter(() => this.patient()),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.getFollowers());
    // A home that opened without a network is empty, and its bar knows of no new messages.
    inject(Connectivity)
      .changes.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => {
        this.load();
        void this.unread.getPatientNotifaction();
      });
    // A visitor may sign in while this page is open.
    effect(() => {
      const login = this.patient() && this.auth.medecin()?.data.id_login;
      if (!login) return;
      untracked(() => {
        // Visitors have no messages, and need nothing for them.
        this.injector.get(RealtimeChatService).initChannel(login);
        void this.unread.getPatientNotifaction();
        // A log-in over the open home brings no new entry.
        if (this.inView) void this.getFollowers();
      });
    });
  }

  ionViewWillEnter(): void {
    this.load();
  }

  ionViewDidLeave(): void {
    this.inView = false;
  }

  ionViewDidEnter(): void {
    this.inView = true;
    requestAnimationFrame(() =>
      setTimeout(() => {
        this.painted.set(true);
        // By now the focus is back where it was, and has scrolled there.
        if (this.changed) void this.showFirst();
      }),
    );
    void this.menus.enable(true, 'principal');
    void this.versions.getVersion();
  }

  protected doRefresh(refresher: IonRefresher): void {
    this.load();
    setTimeout(() => void refresher.complete(), refreshTime);
  }

  protected logIn(): void {
    void this.navigation.navigateForward('/new-login');
  }

  private load(): void {
    void this.magazineCategories.load();
    if (this.patient()) {
      void this.getFollowers();
      // The patient may have changed the account on another phone. At the start its record is on its way already.
      void (this.patientAccount.medecinData() ? this.patientAccount.load() : this.patientAccount.known());
    }
    void this.homeContent.refresh();
  }

  /** Another doctor in front is worth a look, now or on the way back; a list that stayed the same leaves the reader where he is. */
  private async getFollowers(): Promise<void> {
    const known = this.feed.loaded();
    if (!(await this.feed.getFollowers()) || !known) return;
    this.changed = true;
    if (this.inView) await this.showFirst();
  }

  private async showFirst(): Promise<void> {
    this.changed = false;
    await this.content().scrollToTop(500);
  }
}
