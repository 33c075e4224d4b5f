import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { form, FormField, minLength, required } from '@angular/forms/signals';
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
import { PopUps } from '../../core/pop-ups.service';
import { Session } from '../../core/session.service';
import { StatusMessages } from '../../core/status-messages';
import { underWay } from '../../core/under-way';
import { PageBrowser } from '../../device/page-browser';
import { DoctorProfiles } from '../../doctors/doctor-profiles.service';
import type { SessionIdentity } from '../../records/session';
import { TabsComponent } from '../../ui/bars/tabs/tabs.component';
import { TextFieldComponent } from '../../ui/fields/text-field/text-field.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { NewInscriptionComponent } from '../new-inscription/new-inscription.component';
import { SocialButtonsComponent } from '../social-buttons/social-buttons.component';
import { ThirdPartyApiService } from '../third-party-api.service';
import { loginReturn } from './login-return';

const nothing = { email: '', password: '' };

/** Where patients, doctors and secretaries sign in, and patients sign up. */
@Component({
  selector: 'app-new-login',
  imports: [
    FormField,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    NewInscriptionComponent,
    SocialButtonsComponent,
    TabsComponent,
    TextFieldComponent,
  ],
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
  private readonly popUps = inject(PopUps);
  protected readonly statusBar = inject(StatusMessages);
  protected readonly thirdParty = inject(ThirdPartyApiService);

  protected readonly texts = texts('login');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly tab = signal<'login' | 'inscription'>('login');
  protected readonly back = chevronBack;
  protected readonly LoginForm = form(signal(nothing), (path) => {
    required(path.email);
    required(path.password);
    minLength(path.password, 3);
  });
  /** "Se connecter" was tapped: what is missing is marked. */
  private readonly submitted = signal(false);
  /** Why the last log-in was refused. */
  protected readonly refused = signal('');
  private readonly signingIn = underWay({ cover: true });
  /** Until the page has gone: a second tap would sign in once more. */
  private readonly leaving = underWay();
  private readonly left = new Subject<void>();

  constructor() {
    inject(ActivatedRoute)
      .queryParams.pipe(takeUntilDestroyed())
      .subscribe((request) => this.thirdParty.loginFromRequired.set(loginReturn(request)));
  }

  /** Emptied as it is left: by the time it appears a password manager may have filled it in. */
  ionViewDidLeave(): void {
    this.left.next();
    this.LoginForm().reset(nothing);
    this.refused.set('');
    this.submitted.set(false);
  }

  ionViewWillEnter(): void {
    void this.menus.enable(false, 'principal');
  }

  /** Who gives up comes back to nothing when he signs in elsewhere. */
  ionViewWillLeave(): void {
    if (!this.auth.isAuthenticated()) this.thirdParty.loginFromRequired.set(null);
  }

  protected async onSubmit(): Promise<void> {
    await this.leaving.run(async () => (await this.submit()) && firstValueFrom(race(this.left, timer(1000))));
  }

  /** True when he is signed in. */
  private async submit(): Promise<boolean> {
    const entry = this.LoginForm();
    const { email, password } = entry.value();
    const name = email.trim();
    this.submitted.set(true);
    this.refused.set('');
    if (entry.invalid()) {
      // No password is as short as the typed one.
      if (email && password) this.statusBar.showWrongLogin();
      this.showRefusal();
      entry.errorSummary()[0]?.fieldTree().focusBoundControl();
      return false;
    }
    // After a refusal what was typed stays.
    const identity = await this.signingIn.run(async () => {
      await this.auth.login({ email: name, password: password.trim() });
      this.statusBar.PopUpShow.next(false);
      const signedIn = this.auth.medecin()?.data;
      if (signedIn?.id_secretary) await this.openForSecretary();
      else if (signedIn && !signedIn.id_patient) await this.openForDoctor(signedIn, name);
      return signedIn;
    });
    if (!identity) {
      this.showRefusal();
      return false;
    }
    // Uncovered: the way back may ask for the language first.
    if (identity.id_patient && !identity.id_secretary) await this.thirdParty.rediraction();
    return true;
  }

  protected missing(field: keyof typeof nothing): boolean {
    return this.submitted() && !this.LoginForm[field]().value();
  }

  /** A refused log-in is told at the field alone, everything else in the status bar. */
  private showRefusal(): void {
    const { status, color, text } = this.statusBar.dialogServiceData();
    if (!this.statusBar.PopUpShow.value || status !== 'login' || color !== 'expire') return;
    this.refused.set(text);
    this.statusBar.PopUpShow.next(false);
  }

  /** The new session loads her doctor's record; without it she stays here and may try again. */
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

  /** A link that is choosing the screen has kept it from opening. */
  private async openDashboard(): Promise<void> {
    await this.firstScreen.home();
    await this.thirdParty.loginFromRequired()?.lead?.();
  }

  protected async resetPwd(): Promise<void> {
    await this.popUps.modal(() => import('../reset-pwd/reset-pwd.component').then((m) => m.ResetPwdComponent));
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
