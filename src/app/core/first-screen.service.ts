import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Params, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, race, Subject, take, timer } from 'rxjs';
import { BackButton } from '../device/back-button';
import { Splash } from '../device/splash';
import { CountryService } from './country.service';
import { DoctorAccount } from './doctor-account.service';
import { LanguageService } from './language.service';
import { Loading } from './loading.service';
import { PatientAccount } from './patient-account.service';
import { atStart, Session } from './session.service';

/** Opens each role's first screen when a session opens. */
@Service()
export class FirstScreen {
  private readonly auth = inject(Session);
  private readonly backButton = inject(BackButton);
  private readonly countries = inject(CountryService);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly language = inject(LanguageService);
  private readonly loading = inject(Loading);
  private readonly navigation = inject(NavController);
  private readonly patientAccount = inject(PatientAccount);
  private readonly router = inject(Router);
  private readonly splash = inject(Splash);

  /** The navigation of the last session change: what follows a log-in waits for it, so that it lies on top. */
  settled: Promise<void> = Promise.resolve();
  /** There is something new to fetch for the page with this address, if it is open: a message led to it while it was on show, or a payment was made. */
  readonly shownAgain = new Subject<string>();
  /** The app steps back, and the router hasn't heard of it yet. */
  private stepping = false;
  /** A secretary's session is open, but the record of her doctor could not be loaded. */
  readonly missingDoctor = signal(false);

  /** Follows the session for the rest of the run. */
  setpUpRouting(): void {
    this.auth.authenticationState.subscribe((signedIn) => {
      if (signedIn) this.settled = this.open().catch(console.error);
      void this.splash.hide();
    });
  }

  private async open(): Promise<void> {
    const identity = this.auth.medecin()?.data;
    if (identity?.id_secretary) await this.getDetailsMedecinSec();
    else if (identity?.id_patient) {
      await this.openPatientHome();
      void this.patientAccount.known();
    } else {
      // The doctor's record is on its way while the dashboard that needs it gets ready.
      void this.doctorAccount.known();
      await this.navigation.navigateRoot('/doctor-dash');
    }
  }

  /** The first screen of whoever is here: each role's own, for visitors the patients'. */
  async home(): Promise<void> {
    await this.navigation.navigateRoot(this.homeOf());
  }

  /** Runs something each time that `shownAgain` names this address; for the constructor of the page there. */
  whenShownAgain(address: string, run: () => unknown): void {
    this.shownAgain
      .pipe(
        filter((page) => page === address),
        takeUntilDestroyed(),
      )
      .subscribe(run);
  }

  /** Leads home by a screen's own way back: the home comes as what lay beneath. */
  async backHome(): Promise<void> {
    await this.navigation.navigateBack(this.homeOf());
  }

  /** Whether a page lies under the one on show. */
  canGoBack = () => false;

  /** The way back from a page: to the one beneath it, or home. */
  async back(): Promise<void> {
    if (!this.canGoBack()) return this.backHome();
    this.step(() => this.navigation.back());
  }

  /** The way back to a certain page. Where it lies beneath, it is no new step: a further one back would lead here again. */
  async backTo(path: string, queryParams?: Params): Promise<void> {
    const steps = this.canGoBack() && this.backButton.stepsTo(path);
    if (!steps) await this.navigation.navigateBack(path, { queryParams });
    else this.step(() => history.go(-steps));
  }

  private step(back: () => void): void {
    // A second press while the first is on its way would lead further than the page beneath.
    if (this.stepping || (this.router.currentNavigation()?.trigger === 'popstate' && this.backButton.way !== 'forward')) return;
    this.stepping = true;
    const taken = this.router.events.pipe(filter((event) => event instanceof NavigationStart && event.navigationTrigger === 'popstate'));
    race(taken, timer(1000))
      .pipe(take(1))
      .subscribe(() => (this.stepping = false));
    back();
  }

  /** There is nothing to go back to. */
  atHome(): boolean {
    const [path = ''] = this.router.url.split('?');
    // After a log-out the log-in page is the first screen.
    return !this.canGoBack() && (atStart(path) || path === '/new-login' || path === this.homeOf());
  }

  homeOf(): string {
    return this.auth.isAuthenticatedMedecin() ? '/doctor-dash' : '/user-dashbord';
  }

  private async openPatientHome(): Promise<void> {
    const lang = await this.language.stored();
    await (lang ? this.language.use(lang) : this.countries.choose(0).closed);
    await this.navigation.navigateRoot('/user-dashbord');
  }

  /** Loads the record of the secretary's doctor, then opens the dashboard; without the record it stays where it is. */
  getDetailsMedecinSec(): Promise<boolean> {
    this.missingDoctor.set(false);
    const load = async () => {
      const doctor = await this.doctorAccount.load();
      this.missingDoctor.set(!doctor);
      return !!doctor && this.navigation.navigateRoot('/doctor-dash');
    };
    // While the app starts, a loader is in sight already.
    return atStart(this.router.url) ? load() : this.loading.during(load);
  }

  /** Waits for the first screen, so that what launched the app opens above it and leads back to it. */
  async opened(): Promise<void> {
    await this.settled;
    await this.auth.choosing?.catch(() => undefined);
    if (!this.auth.isAuthenticated() && atStart(this.router.url)) await this.navigation.navigateRoot('/user-dashbord', { animated: false });
  }
}
