import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map } from 'rxjs';
import { Session } from '../core/session.service';
import { SocketGlobalService } from './socket-global.service';
import { TelemedService } from './telemed.service';

/** Whether the signed-in user has a live waiting room to go back to. */
@Service()
export class LiveRoom {
  private readonly auth = inject(Session);
  private readonly doctorSocket = inject(SocketGlobalService);
  private readonly patientSocket = inject(TelemedService);
  private readonly router = inject(Router);
  private readonly address = toSignal(
    this.router.events.pipe(filter((event) => event instanceof NavigationEnd), map((event) => event.urlAfterRedirects)),
    { initialValue: this.router.url },
  );

  VerifExisteUser(): boolean {
    const identity = this.auth.medecin()?.data;
    const address = this.address();
    if (identity?.id_doctor) {
      return this.doctorSocket.doctorDispo.value && this.doctorSocket.getUsers_connectedLength() > 0 && !/\/doctor-(room|call)/.test(address);
    }
    return !!identity?.id_patient && !!this.patientSocket.current_user() && this.patientSocket.connected() && !address.includes('/user-salle-attente');
  }
}
