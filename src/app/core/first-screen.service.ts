import { inject, Service, signal } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter } from 'rxjs';
import { Splash } from '../device/splash';
import { DeviceStore } from '../device/store';
import type { AccountRecord } from '../records/session';
import { atStart, EndpointService } from './endpoint.service';
import { listOf } from './form';
import { LanguageService } from './language.service';
import { Loading } from './loading.service';
import { PopUps } from './pop-ups.service';
import { StoreService } from './store.service';

/** Opens each role's first screen when a session opens, and leads back into a live waiting room. */
@Service()
export class FirstScreen {
  private readonly auth = inject(EndpointService);
  private readonly bus = inject(StoreService);
  private readonly device = inject(DeviceStore);
  private readonly language = inject(LanguageService);
  private readonly loading = inject(Loading);
  private readonly navigation = inject(NavController);
  private readonly popUps = inject(PopUps);
  private readonly router = inject(Router);
  private readonly splash = inject(Splash);

  /** The navigation of the last session change: what follows a log-in waits for it, so that it lies on top. */
  settled: Promise<void> = Promise.resolve();
  /** A secretary's session is open, but the record of her doctor could not be loaded. */
  readonly missingDoctor = signal(false);

  /** Follows the session for the rest of the run. */
  setpUpRouting(): void {
    this.auth.authenticationState.subscribe((signedIn) => {
      if (signedIn) this.settled = this.open().catch((error: unknown) => console.error(error));
      void this.splash.hide();
    });
  }

  private async open(): Promise<void> {
    const identity = this.auth.medecin()?.data;
    if (identity?.id_secretary) await this.getDetailsMedecinSec();
    else if (identity?.id_patient) await this.openPatientHome();
    else await this.openDoctorHome();
  }

  private async openDoctorHome(): Promise<void> {
    // His menu and the button to his waiting room appear with his record.
    if (!this.auth.medecinData()) this.loadDoctor().catch(() => undefined);
    if (!this.auth.Routing.value) await this.navigation.navigateRoot('/doctor-dash');
  }

  private async openPatientHome(): Promise<void> {
    const lang = await this.language.stored();
    if (lang) {
      await this.language.use(lang);
      if (!this.auth.Routing.value) await this.navigation.navigateRoot('/user-dashbord');
      return;
    }
    await this.popUps.modal(
      () => import('../shell/select-pays/select-pays.component').then((m) => m.SelectPaysComponent),
      { close: true, activeTabIndex: 0 },
    ).closed;
    if (this.bus.telekey === null) await this.navigation.navigateRoot('/user-dashbord');
  }

  /** Loads the record of the secretary's doctor, then opens the dashboard; without the record it stays where it is. */
  getDetailsMedecinSec(): Promise<boolean> {
    this.missingDoctor.set(false);
    return this.loading.during(async () => {
      const loaded = await this.loadDoctor().catch(() => false);
      this.missingDoctor.set(!loaded);
      return loaded && this.navigation.navigateRoot('/doctor-dash');
    });
  }

  /** Reads the record of the signed-in doctor, or of the secretary's; false when there is none, or nobody it is for any more. */
  private async loadDoctor(): Promise<boolean> {
    const current = this.auth.thisSession();
    const reply = await this.auth.sendPersonal('doctorInfos/', { id: this.auth.medecin()?.data.id_doctor, action: 'view' });
    const [doctor] = listOf<AccountRecord>(reply).filter((record) => !('response' in record));
    if (!doctor || !current()) return false;
    this.auth.medecinData.set(doctor);
    return true;
  }

  /** Waits for the first screen, so that what launched the app opens above it and leads back to it. */
  async opened(): Promise<void> {
    await this.settled;
    if (!this.auth.isAuthenticated() && atStart(this.router.url)) await this.navigation.navigateRoot('/user-dashbord', { animated: false });
  }

  /** Takes somebody where a link or a message that he tapped leads: panels that were open would hide the new page. */
  async lead(step: () => Promise<void>): Promise<void> {
    const panels = [...this.popUps.shown].filter(({ blocker }) => !blocker);
    let arrived = false;
    const arrivals = this.router.events.pipe(filter((event) => event instanceof NavigationEnd)).subscribe(() => (arrived = true));
    try {
      await step();
    } finally {
      arrivals.unsubscribe();
    }
    if (arrived) await this.popUps.closeAll(panels);
  }

  /** Selects a part of the doctor's dashboard, also when that address is already shown: the plain address comes first. */
  async openDashboard(path: string, data?: string): Promise<void> {
    await this.navigation.navigateRoot('/doctor-dash', { skipLocationChange: true });
    await this.navigation.navigateRoot('/doctor-dash', { queryParams: { path, data } });
  }

  /** Back into the current teleconsultation's waiting room. */
  async OpentelemedRoom(): Promise<void> {
    if (this.auth.isAuthenticatedMedecin()) return this.openDashboard('doctor-room');
    const session = await this.device.get<{ telekey: string; code: string; data: string }>('User_telemed');
    if (!session) return;
    const { telekey: room, code, data } = session;
    await this.navigation.navigateForward('/user-salle-attente', { queryParams: { room, code, data } });
  }
}
