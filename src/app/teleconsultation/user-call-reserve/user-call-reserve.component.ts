/*
 * Rings for an incoming call and offers two ways out. Declining tells the telemed service and
 * closes the pop-up; answering hands the room and the settings for sound and picture to the same
 * service, then closes. The doctor's record is read from that service, while the details of the
 * call come in as inputs.
 */
import { Component, inject, input } from '@angular/core';
import { call } from 'ionicons/icons';
import { PopUp } from '../../core/pop-ups.service';
import { underWay } from '../../core/under-way';
import { doctorPicture } from '../../doctors/doctor-picture';
import { type PatientRoomHost, TelemedService } from '../../live/telemed.service';
import { FallbackPictureDirective } from '../../ui/pictures/fallback-picture.directive';
import { IonIcon } from '../../ui/pictures/ion-icon';

/** The doctor calls: the patient answers or declines. */
@Component({
  selector: 'app-user-call-reserve',
  imports: [FallbackPictureDirective, IonIcon],
  templateUrl: './user-call-reserve.component.html',
  styleUrl: '../../live/call-screen.css',
  host: { dir: 'ltr', lang: 'fr' },
})
export class UserCallReserveComponent {
  private readonly popUp = inject(PopUp);
  private readonly telemed = inject(TelemedService);

  readonly doctor = input<string | null>(null);
  readonly room = input('');
  readonly audio = input(true);
  readonly video = input(true);
  /** Opens the chat and the medical file for the video room. */
  readonly parent = input.required<PatientRoomHost>();

  /**
   * The service's own signal, not a copy, so the screen follows when the record changes. It may
   * hold null.
   */
  protected readonly record = this.telemed.teleconsut;
  protected readonly picture = doctorPicture;
  protected readonly icon = call;
  protected readonly answering = underWay();

  constructor() {
    // Leaving by the pop-up's cross has to decline as well, not just close. The arrow function
    // keeps `this`.
    this.popUp.cross = () => this.endCall();
  }

  protected endCall(): void {
    this.telemed.decline();
    void this.popUp.close();
  }

  protected async answer(): Promise<void> {
    // Without a room name there is nothing to join: the tap has no effect and the ringing stays.
    if (!this.room()) return;
    await this.answering.run(() => {
      this.telemed.loadJitsiMeet(
        { room: this.room(), doctor: this.doctor() ?? '', pipmode: true, audio: this.audio(), video: this.video() },
        this.parent(),
      );
      // The returned promise keeps `answering` under way until the pop-up has closed. Loading the
      // room is started first and isn't waited for.
      return this.popUp.close();
    });
  }
}
