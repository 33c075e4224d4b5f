import { registerLocaleData } from '@angular/common';
import { provideHttpClient, withInterceptors, withNoXsrfProtection, withXhr } from '@angular/common/http';
import localeFr from '@angular/common/locales/fr';
import {
  ApplicationConfig,
  ErrorHandler,
  inject,
  LOCALE_ID,
  makeEnvironmentProviders,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  provideEnvironmentInitializer,
} from '@angular/core';
import { provideRouter, RouteReuseStrategy, UrlSerializer, withDisabledInitialNavigation } from '@angular/router';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { initialize, type IonicConfig } from '@ionic/core/components';
import { AddressSerializer } from '../core/address-serializer';
import { LanguageService } from '../core/language.service';
import { Panels } from '../core/panels';
import { RemoteConfigService } from '../core/remote-config.service';
import { RequestInterceptor, TokenInterceptor } from '../core/requestInterceptor';
import { readToken } from '../device/session-token';
import { DeviceStore } from '../device/store';
import { RoomPanels } from '../ways/room-panels.service';
import { dashboard, routes } from './app.routes';
import { AppErrors } from './app-errors';
import { namePages } from './name-pages';

registerLocaleData(localeFr);

/** The framework's own provider brings the frames of panels too, an eighth of the first bundle: `PopUps` fetches them later. */
function provideIonic(config: IonicConfig & { useSetInputAPI: boolean }) {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      // The framework asks for the screen's size: while nothing has changed, the page needn't be laid out for that.
      initialize(config);
      document.documentElement.classList.add('ion-ce');
    }),
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
}

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: AppErrors },
    provideIonic({ mode: 'md', useSetInputAPI: true, hardwareBackButton: true }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: UrlSerializer, useClass: AddressSerializer },
    { provide: Panels, useExisting: RoomPanels },
    { provide: LOCALE_ID, useValue: 'fr' },
    provideEnvironmentInitializer(namePages),
    // Which screen comes first follows from the session, not from the address.
    provideRouter(routes, withDisabledInitialNavigation()),
    // Requests carry their token in the form: no cookie that another site could use.
    provideHttpClient(withXhr(), withNoXsrfProtection(), withInterceptors([RequestInterceptor, TokenInterceptor])),
    // A practice's home comes while the app gets ready for it, and so do the view that is its own, whether requests wait, and whether it is locked.
    provideAppInitializer(() => {
      const device = inject(DeviceStore);
      void device.get('access_token').then((token) => {
        if (!readToken(token)?.data.id_doctor) return;
        for (const key of ['AgendaSelectedMode', 'agenda-requests', 'code'] as const) device.live(key);
        dashboard().catch(() => undefined);
      });
    }),
    // No screen before the app knows its servers and its words.
    provideAppInitializer(() => inject(RemoteConfigService).Init()),
    provideAppInitializer(async () => {
      const language = inject(LanguageService);
      await language.use((await language.stored()) ?? 'fr');
    }),
  ],
};
