import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, map, take } from 'rxjs';
import { Dashboard, panes } from '../core/dashboard.service';
import { DoctorAccount } from '../core/doctor-account.service';
import { FirstDrawing } from '../core/first-drawing.service';
import { FirstScreen } from '../core/first-screen.service';
import { Guide } from '../core/guide.service';
import { PatientAccount } from '../core/patient-account.service';
import { Session } from '../core/session.service';
import { DeviceStore } from '../device/store';
import { SocketGlobalService } from './socket-global.service';
import { TelemedService } from './telemed.service';

const anHour = 3_600_000;

/** The live waiting room of the signed-in user, and the way back into it. */
@Service()
export class LiveRoom {
  private readonly auth = inject(Session);
  private readonly dashboard = inject(Dashboard);
  private readonly device = inject(DeviceStore);
  private readonly doctorAccount = inject(DoctorAccount);
  private readonly socket = inject(SocketGlobalService);
  private readonly firstScreen = inject(FirstScreen);
  private readonly guide = inject(Guide);
  private readonly navigation = inject(NavController);
  private readonly patientAccount = inject(PatientAccount);
  private readonly telemed = inject(TelemedService);
  private readonly router = inject(Router);
  private readonly address = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map((event) => event.urlAfterRedirects),
    ),
    { initialValue: this.router.url },
  );

  constructor() {
    const { done } = inject(FirstDrawing);
    this.auth.ready.pipe(take(1)).subscribe(() => {
      const resumed = this.resume(this.firstScreen.settled, done).catch(console.error);
      // What a link or a message leads a patient to waits for the room and lies above it: the doctor reaches her there, too.
      if (this.auth.isAuthenticatedPatient()) this.firstScreen.settled = resumed;
    });
  }

  /** The app was closed during a call, or while the patient waited: the other side may still be there. */
  private async resume(home: Promise<void>, drawn: Promise<void>): Promise<void> {
    if (!this.auth.isAuthenticated()) return;
    if (Date.now() - ((await this.device.get('live-call'))?.since ?? 0) > anHour) return home;
    // A session that has ended meanwhile is renewed over the room.
    const release = this.auth.hold();
    await home;
    if (this.auth.isAuthenticatedPatient()) {
      // What she taps meanwhile leads elsewhere: she is led to the room until she has been there.
      while ((await this.open()) === false);
    } else {
      await drawn;
      // A link or a message may have led a practice elsewhere, or be about to.
      const isLed = this.guide.searching() || this.dashboard.index() !== panes.agenda;
      if (this.router.url === this.firstScreen.homeOf() && !isLed) await this.open();
    }
    release();
  }

  /** False when something else was opened meanwhile. */
  async open(): Promise<unknown> {
    if (this.auth.isAuthenticatedMedecin()) return this.dashboard.open(panes.waitingRoom);
    const session = await this.device.get('User_telemed');
    return session && this.navigation.navigateForward('/user-salle-attente', { queryParams: { room: session.telekey } });
  }

  /** There is a waiting room to go back to, and the account's record has come. */
  VerifExisteUser(): boolean {
    const address = this.address();
    if (this.doctorAccount.medecinData()) {
      return this.socket.doctorDispo() && this.socket.users_connected().length > 0 && !/\/doctor-(room|call)/.test(address);
    }
    return !!this.patientAccount.medecinData() && !!this.telemed.current_user() && !address.includes('/user-salle-attente');
  }
}
