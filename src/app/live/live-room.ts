import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, map } from 'rxjs';
import { Dashboard, panes } from '../core/dashboard.service';
import { Session } from '../core/session.service';
import { DeviceStore } from '../device/store';
import { SocketGlobalService } from './socket-global.service';
import { TelemedService } from './telemed.service';

/** The live waiting room of the signed-in user, and the way back into it. */
@Service()
export class LiveRoom {
  private readonly auth = inject(Session);
  private readonly dashboard = inject(Dashboard);
  private readonly device = inject(DeviceStore);
  private readonly doctorSocket = inject(SocketGlobalService);
  private readonly navigation = inject(NavController);
  private readonly patientSocket = inject(TelemedService);
  private readonly router = inject(Router);
  private readonly address = toSignal(
    this.router.events.pipe(filter((event) => event instanceof NavigationEnd), map((event) => event.urlAfterRedirects)),
    { initialValue: this.router.url },
  );

  async open(): Promise<void> {
    if (this.auth.isAuthenticatedMedecin()) {
      await this.dashboard.open(panes.waitingRoom);
      return;
    }
    const session = await this.device.get('User_telemed');
    if (session) await this.navigation.navigateForward('/user-salle-attente', { queryParams: { room: session.telekey } });
  }

  /** There is one to go back to. */
  VerifExisteUser(): boolean {
    const identity = this.auth.medecin()?.data;
    const address = this.address();
    if (identity?.id_doctor) {
      return this.doctorSocket.doctorDispo.value && this.doctorSocket.getUsers_connectedLength() > 0 && !/\/doctor-(room|call)/.test(address);
    }
    return !!identity?.id_patient && !!this.patientSocket.current_user() && this.patientSocket.connected() && !address.includes('/user-salle-attente');
  }
}
