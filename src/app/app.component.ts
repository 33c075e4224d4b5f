/*
 * Draws the Ionic shell with its single page outlet and, while it is constructed, brings the
 * app-wide services to life.
 */
import { Component, inject } from '@angular/core';
import { IonApp, IonRouterOutlet } from '@ionic/angular';
import { DeeplinkService } from './services/deeplink.service';
import { EndpointService } from './services/endpoint.service';
import { FirstScreen } from './services/first-screen.service';
import { NotificationsService } from './services/notifications.service';
import { SocketGlobalService } from './services/socket-global.service';
import { TelemedService } from './services/telemed.service';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  template: `<ion-app><ion-router-outlet id="main-content" /></ion-app>`,
})
export class AppComponent {
  constructor() {
    // The real-time connections follow the session from its restore on.
    inject(TelemedService);
    // Injecting a service is enough to create it, so these calls matter although their results are
    // dropped.
    inject(SocketGlobalService);
    inject(DeeplinkService);
    // A failed start is only logged; the steps below don't wait for it.
    inject(NotificationsService).start().catch((error: unknown) => console.error(error));
    inject(FirstScreen).setpUpRouting();
    void inject(EndpointService).firstCheck();
  }
}
