/*
 * Turns a tap on a card into a page or a panel, provided the person is logged in; otherwise the
 * log-in invitation takes the cards' place. The choice and a room key from the address are
 * remembered, so that they can travel with the person to the log-in page. An address that brings
 * both back is taken in through the query parameters. Entering the page again removes the
 * invitation for whoever is logged in by then.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import { NavController } from '@ionic/angular/nav-controller';
import { cashOutline, headsetOutline } from 'ionicons/icons';
import { type LoginHost, LoginRequiredComponent } from '../../account/login-required/login-required.component';
import { FirstScreen } from '../../core/first-screen.service';
import { texts } from '../../core/language.service';
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { LiveRoom } from '../../live/live-room';
import { TelemedService } from '../../live/telemed.service';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The patient's teleconsultations: to start one, to find a doctor, to see his own. Visitors are invited to log in. */
@Component({
  selector: 'app-user-telemed-menu',
  imports: [IonButton, IonContent, IonIcon, IonRippleEffect, LoginRequiredComponent, PageHeaderComponent],
  templateUrl: './user-telemed-menu.page.html',
  styleUrl: './user-telemed-menu.page.css',
})
export class UserTelemedMenuPage implements LoginHost, ViewWillEnter {
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly liveRoom = inject(LiveRoom);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly telemed = inject(TelemedService);

  protected readonly texts = texts('telemedMenu');
  protected readonly names = texts('user-telemed');
  protected readonly icons = { cashOutline, headsetOutline };
  /** The log-in invitation stands in the cards' place. */
  protected readonly invited = signal(false);
  /** A teleconsultation's key that came with the address. */
  private room = '';
  /** What the person wanted when he was asked to log in. */
  private routePath = '';

  /**
   * The names that SetRouter accepts. Panels are imported on the tap, so their code is not loaded
   * with this page.
   */
  private readonly routes: Readonly<Record<string, () => unknown>> = {
    start: () => this.start(),
    prendRdv: () => this.navigation.navigateForward('/user-telemed-doctors'),
    rdv: () => this.popUps.modal(() => import('../user-telemed-rdv/user-telemed-rdv.component').then((m) => m.UserTelemedRdvComponent)),
    payement: () =>
      this.popUps.modal(() =>
        import('../../wallet/user-telemed-wallet/user-telemed-wallet.component').then((m) => m.UserTelemedWalletComponent),
      ),
    reclamation: () =>
      this.popUps.modal(() =>
        import('../user-telemed-reclamation/user-telemed-reclamation.component').then((m) => m.UserTelemedReclamationComponent),
      ),
    fiche: () =>
      this.popUps.modal(() => import('../user-telemed-form/user-telemed-form.component').then((m) => m.UserTelemedFormComponent)),
    evaluation: () =>
      this.popUps.modal(() =>
        import('../user-telemed-evaluation/user-telemed-evaluation.component').then((m) => m.UserTelemedEvaluationComponent),
      ),
  };

  constructor() {
    // Gives the present parameters at once and then each change, so a page that is kept and
    // reached by a new address takes them in too.
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => this.take(query));
  }

  private take(query: ParamMap): void {
    this.room = query.get('room') ?? '';
    this.routePath = query.get('route') ?? '';
    // A key alone brings up the invitation for a visitor, without any tap. Without a key he first
    // sees the cards.
    this.invited.set(!!this.room && !this.auth.isAuthenticated());
  }

  /**
   * Ionic can keep a page alive under the next one, so the constructor need not run again on
   * return; this hook does.
   */
  ionViewWillEnter(): void {
    // Whoever has logged in since sees the cards.
    if (this.auth.isAuthenticated()) this.invited.set(false);
  }

  protected SetRouter(route: string): void {
    // Noted before the check, because login passes it on.
    this.routePath = route;
    // A name that is not in the table does nothing.
    if (this.auth.isAuthenticated()) void this.routes[route]?.();
    else this.invited.set(true);
  }

  /** Back into the waiting room where the doctor is, or to the key of another one. */
  private async start(): Promise<void> {
    // Both are needed: the doctor connected and a waiting room to go back to. The second is asked
    // just when the first holds.
    if (this.telemed.connected() && this.liveRoom.VerifExisteUser()) return void (await this.liveRoom.open());
    // Without a key the address gets no room parameter, rather than an empty one.
    await this.navigation.navigateForward('/user-telemedcine', { queryParams: this.room ? { room: this.room } : {} });
  }

  login(): void {
    // The key and the choice go along as parameters, under the names that take reads. The
    // invitation is withdrawn once the navigation has ended, so the cards do not come up while the
    // page is still leaving.
    void this.navigation
      .navigateForward('/new-login', { queryParams: { from: 'user-telemed-menu', room: this.room, route: this.routePath } })
      .then(() => this.invited.set(false));
  }

  inscription(): void {
    void this.navigation.navigateForward('/inscription');
  }

  protected back(): Promise<void> {
    return this.firstScreen.home();
  }
}
