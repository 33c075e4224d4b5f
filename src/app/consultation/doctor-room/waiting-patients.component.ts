/*
 * Shows the patients who are connected now and passes the doctor's taps on to shared services. The
 * list and the call state are read straight from SocketGlobalService and DoctorCalls and not
 * copied, so a call goes on when this component is gone and the next one finds it again.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { call, chatbubble, people, timeOutline, videocam } from 'ionicons/icons';
import { clockTime, dateFormat, slashDate } from '../../core/dates';
import { Occupied } from '../../core/occupied.service';
import { Session } from '../../core/session.service';
import { SocketGlobalService } from '../../live/socket-global.service';
import { minuteClock } from '../../teleconsultation/minute-clock';
import { IonIcon } from '../../ui/pictures/ion-icon';
import { DoctorCalls } from '../doctor-calls.service';

/** The patients who wait now. The doctor, or the secretary, rings one, writes to one or reads a file. */
@Component({
  selector: 'app-waiting-patients',
  imports: [IonButton, IonContent, IonIcon],
  templateUrl: './waiting-patients.component.html',
  styleUrl: './waiting-patients.component.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class WaitingPatientsComponent {
  private readonly auth = inject(Session);
  private readonly socket = inject(SocketGlobalService);
  protected readonly doctorCalls = inject(DoctorCalls);

  protected readonly patients = this.socket.users_connected;
  protected readonly online = this.socket.doctorDispo;
  /**
   * Still false while a patient's phone rings: DoctorCalls sets it once the doctor himself has
   * joined the video room.
   */
  protected readonly inCall = this.doctorCalls.in_call;
  private readonly now = minuteClock();
  protected readonly setformat = { day: slashDate, time: clockTime };
  protected readonly icons = { call, chatbubble, people, timeOutline, videocam };

  constructor() {
    inject(Occupied).byConsultation();
  }

  /**
   * Without a signed-in doctor the tap does nothing. DoctorCalls connects in the same way before
   * it rings.
   */
  protected toOnline(): void {
    const identity = this.auth.medecin()?.data;
    if (identity) this.socket.connectSocket(identity);
  }

  /**
   * Takes the present from `now`, so every row is measured against the same clock.
   */
  protected difference(datetime: string): string {
    return dateFormat(datetime, this.now());
  }
}
