/*
 * Holds the state of a patient's account page: the loaded record, whether loading failed, which
 * sections are folded out, and the data as they are being typed. Whenever the page comes into
 * view, it either sends the user to the first screen or makes sure that the record is there. The
 * record belongs to the account service, while the typed data belong to this page, and the initial
 * and the age are worked out from them.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import type { ViewDidEnter } from '@ionic/angular/common';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import {
  buildOutline,
  callOutline,
  documentTextOutline,
  giftOutline,
  informationCircleOutline,
  lockOpenOutline,
  logOutOutline,
  personOutline,
  settingsOutline,
} from 'ionicons/icons';
import { ageOf } from '../../core/dates';
import { FirstScreen } from '../../core/first-screen.service';
import { LanguageService, texts } from '../../core/language.service';
import { LogOut } from '../../core/log-out.service';
import { PatientAccount } from '../../core/patient-account.service';
import { Session } from '../../core/session.service';
import { installedVersion } from '../../core/version-check.service';
import { AppStore } from '../../device/app-store';
import type { PersonalData } from '../../records/patient-profile';
import { PageHeaderComponent } from '../../ui/bars/page-header/page-header.component';
import { FoldSectionComponent } from '../../ui/lists/fold-section/fold-section.component';
import { FoldSections } from '../../ui/lists/fold-section/fold-sections';
import { LoadFailedComponent } from '../../ui/lists/load-failed/load-failed.component';
import { MenuRowComponent } from '../../ui/lists/menu-row/menu-row.component';
import { SkeletonListComponent } from '../../ui/lists/skeleton-list/skeleton-list.component';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { LegalTextsComponent } from '../../ui/texts/legal-texts/legal-texts.component';
import { PasswordChangeComponent } from './password-change.component';
import { PersonalDataComponent } from './personal-data.component';
import { ProfileSettingsComponent } from './profile-settings.component';

type SectionId = 'perData' | 'param' | 'setpwd' | 'mentionAct';

/** The patient's own account. */
@Component({
  selector: 'app-user-profil',
  imports: [
    FoldSectionComponent,
    IonContent,
    IonIcon,
    LegalTextsComponent,
    LoadFailedComponent,
    MenuRowComponent,
    PageHeaderComponent,
    PasswordChangeComponent,
    PersonalDataComponent,
    ProfileSettingsComponent,
    SkeletonListComponent,
  ],
  templateUrl: './user-profil.page.html',
  styleUrl: './user-profil.page.css',
})
export class UserProfilPage implements ViewDidEnter {
  private readonly patientAccount = inject(PatientAccount);
  private readonly appStore = inject(AppStore);
  private readonly auth = inject(Session);
  private readonly firstScreen = inject(FirstScreen);
  private readonly navigation = inject(NavController);
  /**
   * Reading this before the view exists throws, so the signal itself, not its value, is handed on
   * to the sections.
   */
  private readonly content = viewChild.required(IonContent);

  protected readonly texts = texts('user-profil');
  protected readonly menu = texts('menu');
  protected readonly controls = texts('controls');
  protected readonly arabic = inject(LanguageService).arabic;
  protected readonly icons = {
    buildOutline,
    callOutline,
    documentTextOutline,
    giftOutline,
    informationCircleOutline,
    lockOpenOutline,
    logOutOutline,
    personOutline,
    settingsOutline,
  };
  protected readonly shortcuts = [
    { title: 'Rendezvous', icon: 'assets/telemed/user-agenda.svg', path: '/user-agenda' },
    { title: 'Messages', icon: 'assets/telemed/inbox.svg', path: '/user-messages' },
    { title: 'Questions', icon: 'assets/accueil/question.svg', path: '/user-question' },
    { title: 'notifications', icon: 'assets/telemed/ic-notification.svg', path: '/user-notification' },
  ] as const;

  /**
   * The service's own signal, not a copy: when a load fills it there, the page sees it here.
   */
  protected readonly patient = this.patientAccount.medecinData;
  /** The patient's data as they stand in the fields: this page follows the typing, the others only what was saved. */
  protected readonly typed = signal<PersonalData | null>(null);
  /**
   * Spreading splits the name by code points, so a letter made of two UTF-16 units isn't cut in
   * half. ' amira' gives 'A'; a missing or blank name gives undefined.
   */
  protected readonly initial = computed(() => [...(this.typed()?.name?.trim() ?? '')][0]?.toUpperCase());
  protected readonly age = computed(() => ageOf(this.typed()?.birthdate));
  protected readonly failed = signal(false);
  protected readonly version = installedVersion();
  /**
   * Fields are set up from top to bottom, so the content field has to stand above this line.
   */
  protected readonly sections = new FoldSections<SectionId>(this.content);
  protected readonly logOut = inject(LogOut);

  /**
   * Ionic keeps pages alive in its stack and calls this at each return, which the constructor
   * wouldn't notice. So a load that failed earlier is tried again when the patient comes back.
   */
  ionViewDidEnter(): void {
    if (this.auth.isAuthenticatedMedecin()) void this.firstScreen.home();
    else void this.load();
  }

  /**
   * Asks the account only while there is no record, so that coming back costs no request. Clearing
   * the failure first takes the error away while a new try runs.
   */
  protected async load(): Promise<void> {
    this.failed.set(false);
    if (!this.patient()) await this.patientAccount.load();
    // Success is judged by the record, not by what the load returned: still empty after the wait
    // means failed.
    this.failed.set(!this.patient());
  }

  protected goto(path: string): void {
    void this.navigation.navigateForward(path);
  }

  protected updateApp(): void {
    void this.appStore.update();
  }
}
