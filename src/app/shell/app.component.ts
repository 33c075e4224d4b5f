import { Component, inject, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { UnfinishedBookingComponent } from '../booking/unfinished-booking/unfinished-booking.component';
import { FirstDrawing } from '../core/first-drawing.service';
import { FirstScreen } from '../core/first-screen.service';
import { LanguageService, texts } from '../core/language.service';
import { PopUps } from '../core/pop-ups.service';
import { atStart } from '../core/session.service';
import { BackButton } from '../device/back-button';
import { Conference } from '../device/conference';
import { PhonePlatform } from '../device/platform';
import { CallButtonComponent } from '../live/call-button/call-button.component';
import { AgendaMenuComponent } from './agenda-menu/agenda-menu.component';
import { LoadingOverlayComponent } from './loading-overlay/loading-overlay.component';
import { NewMessageCardComponent } from './new-message/new-message.component';
import { RoleMenuComponent } from './role-menu/role-menu.component';
import { SearchingSignComponent } from './searching-sign/searching-sign.component';
import { StartUp } from './start-up.service';
import { StatusDialogComponent } from './status-dialog/status-dialog.component';

const exitNotice = 2000;

/** The root screen: the side menus, the routed screen, and what floats above every screen. */
@Component({
  selector: 'app-root',
  imports: [
    AgendaMenuComponent,
    CallButtonComponent,
    IonApp,
    IonRouterOutlet,
    LoadingOverlayComponent,
    NewMessageCardComponent,
    RoleMenuComponent,
    SearchingSignComponent,
    StatusDialogComponent,
    UnfinishedBookingComponent,
  ],
  template: `
    <ion-app [class]="language.direction() === 'rtl' ? 'rtlFont' : 'ltrFont'">
      @defer (when firstDrawing.isDone()) {
        <app-role-menu />
        <app-agenda-menu />
      }
      <ion-router-outlet id="main-content" (stackWillChange)="followBrowser()" (activate)="onActivateRoute()" />
      @defer (when firstDrawing.isDone()) {
        <app-status-dialog />
        <app-loading-overlay />
        <app-new-message-card />
        <app-searching-sign />
        <app-call-button />
        <app-unfinished-booking />
      }
    </ion-app>
  `,
})
export class AppComponent {
  protected readonly texts = texts('controls');
  protected readonly language = inject(LanguageService);
  protected readonly firstDrawing = inject(FirstDrawing);
  private readonly backButton = inject(BackButton);
  private readonly conference = inject(Conference);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  private readonly outlet = viewChild.required(IonRouterOutlet);
  private readonly platform = inject(PhonePlatform);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);
  /** The next press of the back button leaves the app. */
  private closeApp = false;

  constructor() {
    this.firstDrawing.begin();
    this.firstScreen.canGoBack = () => this.outlet().canGoBack();
    this.backButton.handle('page', () => this.pressBack());
    inject(StartUp).initializeApp().catch(console.error);
  }

  /** The page's own loader has kept the screen until now. */
  protected onActivateRoute(): void {
    document.getElementById('start')?.remove();
    if (!atStart(this.router.url)) this.firstDrawing.arrived.next();
  }

  /** Where the browser's own buttons lead, the framework would take the page that is left for a replaced one, and a second step forward for one back. */
  protected followBrowser(): void {
    const step = this.router.currentNavigation();
    if (step?.trigger !== 'popstate') return;
    step.extras.replaceUrl = false;
    if (this.backButton.way) this.navigation.setDirection(this.backButton.way);
  }

  /** Nothing else has taken the press: it leaves the page. At home it leads back to a call, or a second one within the notice's time leaves the app. */
  private async pressBack(): Promise<void> {
    if (!this.firstScreen.atHome()) return this.firstScreen.back();
    if (this.conference.isOpen()) return this.conference.makeWhole();
    if (this.closeApp) return this.platform.exitApp();
    this.closeApp = true;
    setTimeout(() => (this.closeApp = false), exitNotice);
    await this.popUps.toast(this.texts().quitter, exitNotice);
  }
}
