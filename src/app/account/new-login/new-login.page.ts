import { Component, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidLeave, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { chevronBack } from 'ionicons/icons';
import { firstValueFrom, race, Subject, timer } from 'rxjs';
import { AnalyticsService } from '../../core/analytics.service';
import { DoctorAccount } from '../../core/doctor-account.service';
import { FirstScreen } from '../../core/first-screen.service';
import { LanguageService, texts } from '../../core/language.service';
import { charterPage } from '../../core/platform-pages';
import { Session } from '../../core/session.service';
import { underWay } from '../../core/under-way';
import { PageBrowser } from '../../device/page-browser';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { SessionIdentity } from '../../records/session';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { LoginFormComponent } from '../login-form/login-form.component';
import { NewInscriptionComponent } from '../new-inscription/new-inscription.component';
import { SocialButtonsComponent } from '../social-buttons/social-buttons.component';
import { ThirdPartyApiService } from '../third-party-api.service';
import { loginReturn } from './login-return';

/** Where patients, doctors and secretaries sign in, and patients sign up. */
@Component({
  selector: 'app-new-login',
  imports: [IonButton, IonContent, IonHeader, IonIcon, LoginFormComponent, NewInscriptionComponent, SocialButtonsComponent, TabsComponent],
  templateUrl: './new-login.page.html',
  styleUrl: './new-login.page.css',
})
export class NewLoginPage implements ViewDidLeave, ViewWillEnter, ViewWillLeave {
  private readonly doctorAccount = inject(DoctorAccount);
  protected readonly auth = inject(Session);
  private readonly analytics = inject(AnalyticsService);
  private readonly profiles = inject(DoctorProfiles);
  private readonly firstScreen = inject(FirstScreen);
  private readonly language = inject(LanguageService);
  private readonly menus = inject(MenuController);
  private readonly navigation = inject(NavController);
  private readonly pages = inject(PageBrowser);
  protected readonly thirdParty = inject(ThirdPartyApiService);

  protected readonly texts = texts('login');
  protected readonly controls = texts('controls');
  protected readonly tab = signal<'login' | 'inscription'>('login');
  protected readonly back = chevronBack;
  private readonly loginForm = viewChild.required(LoginFormComponent);
  private readonly opening = underWay({ cover: true });
  private readonly left = new Subject<void>();

  constructor() {
    inject(ActivatedRoute)
      .queryParams.pipe(takeUntilDestroyed())
      .subscribe((request) => this.thirdParty.loginFromRequired.set(loginReturn(request)));
  }

  /** The form is emptied as the page is left: by the time it appears a password manager may have filled it in. */
  ionViewDidLeave(): void {
    this.left.next();
    this.loginForm().reset();
  }

  ionViewWillEnter(): void {
    void this.menus.enable(false, 'principal');
  }

  /** A visitor who gives up the log-in isn't led back to anything when he signs in elsewhere. */
  ionViewWillLeave(): void {
    if (!this.auth.isAuthenticated()) this.thirdParty.loginFromRequired.set(null);
  }

  /** Leads on whoever has signed in; ends when this page has gone. */
  protected readonly enter = async (name: string): Promise<void> => {
    const identity = this.auth.medecin()?.data;
    // Without the overlay: a patient's way back may ask for the language first.
    if (identity?.id_patient && !identity.id_secretary) await this.thirdParty.rediraction();
    else if (identity) await this.opening.run(() => (identity.id_secretary ? this.openForSecretary() : this.openForDoctor(identity, name)));
    await firstValueFrom(race(this.left, timer(1000)));
  };

  /** The new session loads the record of the secretary's doctor; without it she stays here and may try again. */
  private async openForSecretary(): Promise<void> {
    await this.firstScreen.settled;
    if (!this.doctorAccount.medecinData()) return;
    await this.openDashboard();
  }

  private async openForDoctor(identity: SessionIdentity, email: string): Promise<void> {
    await this.firstScreen.settled;
    await this.openDashboard();
    await this.language.choose('fr');
    this.analytics.identifySegment(identity.id_doctor, { email });
  }

  /** Opens the dashboard also when a link that is choosing the screen has kept it from opening. */
  private async openDashboard(): Promise<void> {
    await this.firstScreen.home();
    await this.thirdParty.loginFromRequired()?.lead?.();
  }

  protected openCharter(): void {
    this.pages.open(charterPage);
  }

  protected async retour(): Promise<void> {
    const { from, room, quest } = this.thirdParty.loginFromRequired() ?? {};
    if (from === 'user-question' && Number(room) > 0) {
      await this.firstScreen.backTo('/user-question', { from: room, quest });
    } else if (from === 'user-doctor-detais') {
      this.profiles.ChatLogin.set(false);
      await this.firstScreen.back();
    } else {
      await this.navigation.navigateRoot('/user-dashbord', { animationDirection: 'back' });
    }
  }
}
