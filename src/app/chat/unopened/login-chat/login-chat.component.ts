import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular/common';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { loginReturn } from '../../../account/new-login/login-return';
import { SocialButtonsComponent } from '../../../account/social-buttons/social-buttons.component';
import { ThirdPartyApiService } from '../../../account/third-party-api.service';
import { FirstScreen } from '../../../core/first-screen.service';
import { texts } from '../../../core/language.service';
import { Panels } from '../../../core/panels';
import { charterPage } from '../../../core/platform-pages';
import { PopUp, PopUps } from '../../../core/pop-ups.service';
import { Session } from '../../../core/session.service';
import { StatusMessages } from '../../../core/status-messages';
import { underWay } from '../../../core/under-way';
import { PageBrowser } from '../../../device/page-browser';
import type { ChatPartner } from '../../../records/inbox';
import { PageHeaderComponent } from '../../../ui/bars/page-header/page-header.component';
import { TextFieldComponent } from '../../../ui/fields/text-field/text-field.component';

/** Signs a visitor in, and takes a patient straight to the conversation with a doctor. */
@Component({
  selector: 'app-login-chat',
  imports: [IonButton, IonContent, PageHeaderComponent, SocialButtonsComponent, TextFieldComponent],
  templateUrl: './login-chat.component.html',
  styleUrl: './login-chat.component.css',
})
export class LoginChatComponent implements ViewWillEnter {
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly menus = inject(MenuController);
  private readonly navigation = inject(NavController);
  private readonly pages = inject(PageBrowser);
  private readonly panels = inject(Panels);
  private readonly popUp = inject(PopUp);
  private readonly popUps = inject(PopUps);
  private readonly statusBar = inject(StatusMessages);
  /** The doctor to write to. */
  readonly doctor = input<ChatPartner>();

  protected readonly Logi = texts('login');
  protected readonly menu = texts('menu');
  protected readonly labels = texts('labels');
  protected readonly controls = texts('controls');
  protected readonly index = signal<0 | 1>(0);
  protected readonly email = signal('');
  protected readonly password = signal('');
  protected readonly signingIn = underWay({ cover: true });

  constructor() {
    const thirdParty = inject(ThirdPartyApiService);
    inject(ActivatedRoute)
      .queryParams.pipe(takeUntilDestroyed())
      .subscribe((request) => thirdParty.loginFromRequired.set(loginReturn(request)));
    // After a log-in the first screen decides about it.
    inject(DestroyRef).onDestroy(() => !this.auth.isAuthenticated() && void this.menus.enable(true, 'principal'));
  }

  ionViewWillEnter(): void {
    this.email.set('');
    this.password.set('');
    void this.menus.enable(false, 'principal');
  }

  protected refused(): boolean {
    return this.statusBar.PopUpShow.value && this.statusBar.dialogServiceData().status === 'login';
  }

  protected async onSubmit(): Promise<void> {
    const open = await this.signingIn.run(async () => {
      await this.auth.login({ email: this.email().trim(), password: this.password().trim() });
      return true;
    });
    if (!open) return;
    this.statusBar.PopUpShow.next(false);
    await this.leave();
    const doctor = this.doctor();
    if (doctor && this.auth.isAuthenticatedPatient()) await this.panels.chat(doctor);
  }

  /** Each role's first screen opens by itself. */
  protected async leave(): Promise<void> {
    await this.popUp.close();
    await this.firstScreen.settled;
  }

  protected resetPwd(): void {
    void this.popUps.modal(() => import('../../../account/reset-pwd/reset-pwd.component').then((m) => m.ResetPwdComponent));
  }

  protected async openIscp(): Promise<void> {
    await this.popUp.close();
    await this.navigation.navigateForward('/inscription');
  }

  protected openCharter(): void {
    this.pages.open(charterPage);
  }
}
