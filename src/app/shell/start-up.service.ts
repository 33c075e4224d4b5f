import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { environment } from '../../environments/environment';
import { AnalyticsService } from '../core/analytics.service';
import { FirebaseCrashlyticsService } from '../core/firebase-crashlytics.service';
import { FirstDrawing } from '../core/first-drawing.service';
import { FirstScreen } from '../core/first-screen.service';
import { NetworkService } from '../core/network.service';
import { Occupied } from '../core/occupied.service';
import { Requests } from '../core/requests.service';
import { Session } from '../core/session.service';
import { VisitorAppointments } from '../core/visitor-appointments.service';
import { Orientation } from '../device/orientation';
import { PhonePlatform } from '../device/platform';
import { StatusBar } from '../device/status-bar';
import { DeviceStore } from '../device/store';
import { LiveRoom } from '../live/live-room';
import { WaitingRoomNotices } from '../live/waiting-room-notices.service';
import { DeeplinkService } from '../notifications/deeplink.service';
import { NotificationsService } from '../notifications/notifications.service';

/** How long a session's first screen may take before the loading page shows. */
const patience = 500;

/** Brings the app up once its root screen exists, in a fixed order. */
@Service()
export class StartUp {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(Session);
  private readonly device = inject(DeviceStore);
  private readonly crashes = inject(FirebaseCrashlyticsService);
  private readonly firstDrawing = inject(FirstDrawing);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  private readonly network = inject(NetworkService);
  private readonly waitingRoomNotices = inject(WaitingRoomNotices);
  private readonly notifications = inject(NotificationsService);
  private readonly occupied = inject(Occupied);
  private readonly orientation = inject(Orientation);
  private readonly platform = inject(PhonePlatform);
  private readonly requests = inject(Requests);
  private readonly router = inject(Router);
  private readonly systemBar = inject(StatusBar);

  constructor() {
    // These follow links, or the session, from its first check on.
    inject(DeeplinkService);
    inject(LiveRoom);
    inject(VisitorAppointments);
  }

  async initializeApp(): Promise<void> {
    this.reportPages();
    void this.firstDrawing.done.then(() => this.systemBar.start());
    // Whoever signs out in one window of a browser leaves the others too, but no call there, and no half-written text.
    this.device.changedElsewhere
      .pipe(filter((key) => key === 'access_token'))
      .subscribe(() => (this.occupied.acts() ? this.requests.expired.next(false) : location.reload()));
    await this.platform.ready();
    this.firstScreen.setpUpRouting();
    // Visitors may have to choose a language first: that shows above the loading page only.
    void this.auth.firstCheck().then(() => setTimeout(() => this.showLoading(), this.auth.isAuthenticated() ? patience : 0));
    void this.network.start();
    this.waitingRoomNotices.start();
    if (this.platform.native) await this.preparePhone();
  }

  /** The page's own loader leads to the first screen. Where that isn't on its way, the loading page takes over, which can also say what is missing. */
  private showLoading(): void {
    if (this.router.navigated || this.router.currentNavigation()) return;
    void this.navigation.navigateRoot('/config-loading', { skipLocationChange: true, animated: false });
  }

  private async preparePhone(): Promise<void> {
    this.crashes.initCrashlytics();
    this.notifications.start().catch(console.error);
    await this.orientation.lockPortrait().catch(console.error);
  }

  /** Each navigation counts as a page view: the path alone, without what it carries. */
  private reportPages(): void {
    this.analytics.startTrackerWithId(environment.pageViews.measurementId);
    this.router.events.pipe(filter((event) => event instanceof NavigationStart)).subscribe(({ url }) => {
      const [path = ''] = url.split('?');
      this.analytics.trackView(`App Mobile ${path}`, path);
    });
  }
}
